import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorGroup } from '@qor/forms/group.component';
import { FormConfigurationService } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/providers/form-configuration.service';
import { TicketSpecializedFormControlFactory } from './ticket-specialized-form-control.factory';

it('puts the form of a request type into one control, which is read-only when the outer form is', async () => {
  const form = new QorFormBuilder();
  const formGroup = form.group({ Email: form.input(null, 'Email', { required: true }) });
  TestBed.configureTestingModule({
    providers: [
      { provide: Store, useValue: { select: () => of({}) } },
      { provide: FormConfigurationService, useValue: { get: () => ({ title: 'Bollette', formGroup }) } },
    ],
  });
  const factory = TestBed.inject(TicketSpecializedFormControlFactory);
  expect(factory.getControl({ motivoGuid: TicketGuid.Residenza }, false)).toBeUndefined();

  const control = factory.getControl({ motivoGuid: TicketGuid.ModalitaInvioFattura.toLowerCase() }, false)!;
  const group = form.group({ control });
  const fixture = TestBed.createComponent(QorGroup);
  fixture.componentRef.setInput('group', group);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect(page.textContent).toContain('Bollette');
  expect([control.value, group.valid]).toEqual([null, false]);
  formGroup.patchValue({ Email: 'maria@example.it' });
  expect([control.value, group.valid]).toEqual([{ Email: 'maria@example.it' }, true]);
  expect(page.querySelector('input')).not.toBeNull();
  group.setReadonly(true);
  await fixture.whenStable();
  expect(page.querySelector('input')).toBeNull();
  expect(page.textContent).toContain('maria@example.it');
});
