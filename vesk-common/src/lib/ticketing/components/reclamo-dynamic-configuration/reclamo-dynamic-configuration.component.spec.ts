/*
 * Tests the component as a request form uses it: inside a host, bound to a `FormControl`. `create`
 * replaces the form service by a mock that returns a small real form group, so the tests can
 * change either side, the outer control or the inner group, and look at the other. Values pass
 * between them synchronously, while the page has to be awaited with `whenStable`.
 */
import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { firstValueFrom, of } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { FormConfigurationService } from './providers/form-configuration.service';
import { ReclamoDynamicConfigurationComponent } from './reclamo-dynamic-configuration.component';

/**
 * The host is `OnPush` and prints the control's validity above the component. That text is read
 * before the component reports its value, so it only becomes right because the component marks the
 * view for another check.
 */
@Component({
  imports: [ReactiveFormsModule, ReclamoDynamicConfigurationComponent],
  template: `
    <p>{{ control.valid }}</p>
    <zel-reclamo-dynamic-configuration
      environment="user"
      motivoGuid="ab-1"
      [fnParameters]="{ idMotivoReclamo: 7 }"
      [formControl]="control"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  /**
   * The component reports null while its form is invalid, and `required` turns that null into an
   * invalid control.
   */
  readonly control = new FormControl<unknown>(null, Validators.required);
  readonly embedded = viewChild.required(ReclamoDynamicConfigurationComponent);
}

describe('the specialized form of an automated request type', () => {
  // Shared by the tests: `create` sets a new return value each time, and `lastCall` belongs to the
  // component created last.
  const get = vi.fn<FormConfigurationService['get']>();

  // `stored` is the value the control starts with. `isSent` disables the control and adds the
  // `Incasso` choice, which offers only "1".
  const create = async (stored: unknown = null, isSent = false) => {
    TestBed.configureTestingModule({
      providers: [
        { provide: FormConfigurationService, useValue: { get } },
        { provide: Store, useValue: { select: () => of({ moduli: { 'fen-1': true } }) } },
      ],
    });
    const form = TestBed.inject(QorFormBuilder);
    const formGroup = form.group({
      Banca: form.input(null, 'Banca'),
      Iban: form.input(null, 'IBAN', { required: true }),
      ...(isSent && {
        Incasso: form.select(null, 'Incasso', [{ value: '1', label: 'Ricorrente' }]),
      }),
    });
    get.mockReturnValue({ title: 'Conti correnti', formGroup });
    const fixture = TestBed.createComponent(HostComponent);
    const host = fixture.componentInstance;
    // This has to come before the first rendering, because `ngOnInit` reads the disabled state
    // when it asks for the form.
    host.control.reset({ value: stored, disabled: isSent });
    const page = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
    return { fixture, formGroup, host, page, valid: () => page.querySelector('p')?.textContent };
  };

  it('gets the parameters of the request form, the type and the modules', async () => {
    const { page } = await create();
    const [guid, environment, parameters] = get.mock.lastCall!;
    // The host passes `ab-1`, and the component converts it before the lookup. `isDisabled` holds
    // a current value, so the first one arrives without any change.
    expect([guid, environment, await firstValueFrom(parameters.isDisabled)]).toEqual(['AB-1', 'user', false]);
    expect(parameters).toMatchObject({
      environment: 'user',
      idMotivoReclamo: 7,
      moduli: { 'fen-1': true },
      motivoGuid: 'AB-1',
    });
    expect(page.querySelector('h3')?.textContent).toBe('Conti correnti');
  });

  it('has one value, which is null while a field is invalid', async () => {
    const { fixture, formGroup, host, valid } = await create();
    expect([host.control.value, valid()]).toEqual([null, 'false']);
    formGroup.patchValue({ Iban: 'IT60' });
    // Nothing is awaited before this line, since the inner group's changes reach the control at
    // once.
    expect(host.control.value).toEqual({ Banca: null, Iban: 'IT60' });
    await fixture.whenStable();
    expect(valid()).toBe('true');
    formGroup.patchValue({ Iban: '' });
    expect(host.control.value).toBeNull();
  });

  it('loads stored values in any letter case, and clears the other fields', async () => {
    // Of two names that differ only in case the first one wins, here `IBAN` with "IT60". `Altro`
    // has no control in the form and is dropped.
    const { formGroup, host, valid } = await create({ IBAN: 'IT60', iban: 'IT61', Altro: 5 });
    expect(host.control.value).toEqual({ Banca: null, Iban: 'IT60' });
    expect(valid()).toBe('true');
    formGroup.patchValue({ Banca: 'Emiliana' });
    // An empty object loads nothing. The form keeps its values and reports them back, so they
    // replace the `{}` in the control.
    host.control.setValue({});
    expect([formGroup.value, host.control.value]).toEqual(Array(2).fill({ Banca: 'Emiliana', Iban: 'IT60' }));
    // With at least one stored name the load is complete: `Banca` isn't among them and goes from
    // "Emiliana" to null.
    host.control.setValue({ Iban: 'IT62' });
    expect(formGroup.value).toEqual({ Banca: null, Iban: 'IT62' });
  });

  it('is read-only while its control is disabled, and keeps its value', async () => {
    const { fixture, host, page } = await create({ Iban: 'IT60' });
    const fields = () => page.querySelectorAll('input').length;
    const seen = [fields()];
    for (const change of ['disable', 'enable'] as const) {
      host.control[change]();
      await fixture.whenStable();
      seen.push(fields());
    }
    // The two inputs disappear while the form is read-only and return afterwards.
    expect(seen).toEqual([2, 0, 2]);
    expect(host.control.value).toEqual({ Banca: null, Iban: 'IT60' });
  });

  it('keeps a choice of a sent request that is no longer offered', async () => {
    // The stored "9" isn't among the choices. It survives because the form is made read-only
    // before the value is written.
    const { host, formGroup } = await create({ Iban: 'IT60', Incasso: '9' }, true);
    expect([host.control.disabled, formGroup.getRawValue()]).toEqual([
      true,
      { Banca: null, Iban: 'IT60', Incasso: '9' },
    ]);
  });

  it('shows its errors when the request form asks for them', async () => {
    const { fixture, host, page } = await create();
    expect(page.querySelector('mat-error')?.textContent?.trim()).toBeFalsy();
    host.embedded().markAllAsDirtyAndTouched();
    await fixture.whenStable();
    expect(page.querySelector('mat-error')?.textContent).toBeTruthy();
    // The leading null stands for the group's own errors. `Banca` has none and is left out.
    expect(host.embedded().getFormErrors()).toEqual([null, ['Iban', { required: true }]]);
  });
});
