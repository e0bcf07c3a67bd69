/*
 * Supplies two forms about the delivery of invoices, one for customers and one for the retailer's
 * settings. Shared functions build both; the factories pass in what is specific to these variants.
 */
import { deliveryForm } from '../forms/modalita-invio-fattura/delivery-form';
import { deliverySettingsForm } from '../forms/modalita-invio-fattura/delivery-settings-form';
import { SpecializedFormFactory } from '../models/specialized-form';

export const GetModalitaInvioFatturaUserV2: SpecializedFormFactory = (injector, parameters) =>
  deliveryForm(injector, parameters, {
    form: injector.getQorFormBuilder(),
    updateLabel: 'Modalità di aggiornamento email',
    updateModes: [
      { value: '0', label: 'Su tutte le sedi di fatturazione' },
      { value: '1', label: 'Solo su sedi di fatturazione senza email' },
    ],
    keepsPreset: true,
  });

/**
 * Each question becomes a select that can't be emptied, so an answer can be changed but not
 * removed.
 */
export const GetModalitaInvioFatturaAdminV2: SpecializedFormFactory = (injector) => {
  const form = injector.getQorFormBuilder();
  return deliverySettingsForm(injector, form, (value, label, answers) =>
    form.select(value, label, answers, { canBeEmptied: false }),
  );
};
