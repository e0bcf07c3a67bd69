/*
 * Provides the customers' and the retailer's forms for the delivery of bills, by filling in the
 * parts that `deliveryForm` and `deliverySettingsForm` leave to their caller.
 */
import { QorFormBuilder } from '@qor/forms/form-builder';
import { SpecializedFormFactory } from '../../models/specialized-form';
import { deliveryForm } from './delivery-form';
import { UPDATE_MODES, deliverySettingsForm } from './delivery-settings-form';

export const GetModalitaInvioFatturaUser: SpecializedFormFactory = (injector, parameters) =>
  deliveryForm(injector, parameters, {
    form: injector.get(QorFormBuilder),
    updateLabel: 'Modalità di aggiornamento',
    updateModes: UPDATE_MODES,
    keepsPreset: false,
  });

export const GetModalitaInvioFatturaAdmin: SpecializedFormFactory = (injector) => {
  const form = injector.get(QorFormBuilder);
  // Yes-or-no settings are shown as radio buttons here.
  return deliverySettingsForm(injector, form, (value, label, answers) => form.radio(value, label, answers));
};
