/*
 * Checks the control that wraps the whole form of a request type, drawn inside an outer group.
 * `draw` replaces the service that supplies the inner form with a mock, asks the factory for the
 * control and renders the group. The tests then follow what passes between the inner form, the
 * control and the group: value, validity, read-only mode, touched state and the loading of
 * choices.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Observable, Subject, of, startWith, switchMap, tap } from 'rxjs';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { QorGroup } from '@qor/forms/group.component';
import { QorListItem } from '@qor/select/list-item';
import { AnagraficaInfo } from '@vesk-common/auth/auth.models';
import { FormConfigurationService } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/providers/form-configuration.service';
import { TicketSpecializedFormControlFactory } from './ticket-specialized-form-control.factory';

const ANAGRAFICA = { idAnagrafica: 7 } as AnagraficaInfo;
const CONFIG = {
  motiviReclamoConfig: {},
  motiviReclamoDynamicConfig: { modalitaInvioFatturaVisibile: true },
};
const form = new QorFormBuilder();

async function draw(create: (isDisabled: Observable<boolean>) => QorFormGroup, isReadonly = false) {
  // Hands `isDisabled` on to the test, which can build fields whose choices depend on it.
  const get = vi.fn<FormConfigurationService['get']>((_guid, _environment, { isDisabled }) => ({
    title: 'Bollette',
    formGroup: create(isDisabled),
  }));
  TestBed.configureTestingModule({
    providers: [
      { provide: Store, useValue: { select: () => of({}) } },
      { provide: FormConfigurationService, useValue: { get } },
    ],
  });
  const factory = TestBed.inject(TicketSpecializedFormControlFactory);
  const getControl = (motivoGuid: string) =>
    factory.getControl(CONFIG, { idMotivoReclamo: 7, motivoGuid }, {}, ANAGRAFICA, undefined, false);
  // A request type without a `user` entry in `bindings` gets no control.
  expect(getControl(TicketGuid.Residenza)).toBeUndefined();
  // Lower case on purpose: the lookup must not depend on it, and the service must still get the
  // identifier as `TicketGuid` writes it.
  const control = getControl(TicketGuid.ModalitaInvioFattura.toLowerCase())!;
  // `getControl` passes false for `isUpdatableStep`, so the control has no read-only setting of
  // its own and follows this group.
  const group = form.group({ control }, undefined, { readonly: isReadonly });
  const fixture = TestBed.createComponent(QorGroup);
  fixture.componentRef.setInput('group', group);
  await fixture.whenStable();
  return { control, fixture, get, group, page: fixture.nativeElement as HTMLElement };
}

it('puts the form of a request type into one control, which is read-only when the outer form is', async () => {
  const formGroup = form.group({ Email: form.input(null, 'Email', { required: true }) });
  const { control, fixture, get, group, page } = await draw(() => formGroup);
  expect(get).toHaveBeenCalledExactlyOnceWith(
    TicketGuid.ModalitaInvioFattura,
    'user',
    expect.objectContaining({
      dynamicConfig: CONFIG.motiviReclamoDynamicConfig,
      idMotivoReclamo: 7,
      anagrafica: ANAGRAFICA,
    }),
  );
  expect(page.textContent).toContain('Bollette');
  // While the inner form is invalid the control is null, and its required validator makes the
  // outer group invalid too.
  expect([control.value, group.valid]).toEqual([null, false]);
  formGroup.patchValue({ Email: 'maria@example.it' });
  expect([control.value, group.valid]).toEqual([{ Email: 'maria@example.it' }, true]);
  expect(page.querySelector('input')).not.toBeNull();
  // Switched after the first drawing: the input must give way to plain text that still shows the
  // value.
  group.setReadonly(true);
  await fixture.whenStable();
  expect(page.querySelector('input')).toBeNull();
  expect(page.textContent).toContain('maria@example.it');
  // The same form: a new one would lack what was typed before all fields were valid.
  expect(get).toHaveBeenCalledOnce();
});

it('shows the errors inside once the control is touched', async () => {
  const required = (label: string) => form.input(null, label, { required: true });
  const { control, fixture, page } = await draw(() =>
    form.group({ Email: required('Email'), Note: required('Note') }),
  );
  const errors = async () => {
    await fixture.whenStable();
    return [...page.querySelectorAll('mat-error')].filter(({ textContent }) => textContent?.trim()).length;
  };
  const email = page.querySelector('input')!;
  // One letter makes `Email` valid, while `Note` stays empty. Before the control is touched no
  // error may show; afterwards there is one, for `Note`.
  email.value = 'm';
  email.dispatchEvent(new Event('input'));
  const seen = [await errors()];
  control.markAsTouched();
  expect([...seen, await errors()]).toEqual([0, 1]);
});

it.each([
  ['editable', false],
  ['read-only', true],
])('loads the choices of %s fields inside, and not again when they come', async (_, isReadonly) => {
  // The choices arrive only when the test sends them, after the first drawing.
  const answers = new Subject<QorListItem[]>();
  const loads: boolean[] = [];
  const { control, fixture } = await draw((isDisabled) => {
    // Each value of `isDisabled` starts a load and is recorded. The null from `startWith` stands
    // in until the choices come.
    const sites = isDisabled.pipe(
      tap((disabled) => loads.push(disabled)),
      switchMap(() => answers.pipe(startWith(null))),
    );
    return form.group({ SEDE: form.select(81, 'Sede', sites) });
  }, isReadonly);
  const before = loads.length;
  answers.next([{ value: 81, label: 'Via Roma' }]);
  await fixture.whenStable();
  // All loads saw the same flag, true for a read-only group, and their number didn't rise. A rise
  // would mean that the arriving choices had started another load.
  expect([new Set(loads), loads.length]).toEqual([new Set([isReadonly]), before]);
  expect(control.value).toEqual({ SEDE: 81 });
});
