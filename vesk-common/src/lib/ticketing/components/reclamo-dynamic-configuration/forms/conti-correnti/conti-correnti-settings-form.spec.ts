/*
 * Checks the retailer's settings form through the configuration service, with a faked lookup for
 * the payment types. It covers which types are offered, when the form becomes valid, and the
 * conversion of the list between text and array.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { FormConfigurationService } from '../../providers/form-configuration.service';

it('the allowed payment types are stored as text', () => {
  // The id 0 is there to be left out: of 0, 1 and 5, the field offers '1' and '5'.
  const tipi = [0, 1, 5].map((id) => ({ id, description: `Tipo ${id}` }));
  const getLookupBaseData = () => of(tipi);
  TestBed.configureTestingModule({
    providers: [{ provide: LookupService, useValue: { getLookupBaseData } }],
  });
  const field = (name: string) => ({ name, caption: '', evaluatedChoice: { '1': 'A', '2': 'B' } });
  const { formGroup } = TestBed.inject(FormConfigurationService).get(TicketGuid.ContiCorrenti, 'admin', {
    isDisabled: of(false),
    applicationFieldDefinitions: [field('MandatoSepaTipo'), field('IDTipologiaIncasso')],
  })!;
  const payments = formGroup.controls['TipiPagamentoSelezionabili'] as QorFormControl;
  expect(payments.items().map(({ value }) => value)).toEqual(['1', '5']);
  // The required payment types and mandate types are still empty.
  expect(formGroup.valid).toBe(false);

  formGroup.patchValue({ MandatoSepaTipoPredefinito: '1', MandatoSepaTipoBusiness: '2' });
  // The stored text is parsed into an array for the control, and `getRawValue` turns it back into
  // the same text.
  formGroup.patchValue({ TipiPagamentoSelezionabili: '["1","5"]', IsTipoMandatoEditable: false });
  expect([formGroup.valid, payments.value]).toEqual([true, ['1', '5']]);
  expect(formGroup.getRawValue()).toMatchObject({
    TipiPagamentoSelezionabili: '["1","5"]',
    IsTipoMandatoEditable: false,
    IntestatarioSelectionMode: '2',
    IDBancaSelectionMode: '0',
  });
});
