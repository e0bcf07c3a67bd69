/*
 * Builds the customer's form for a billing address: `billingAddressForm` does the work, and this
 * factory supplies the form builder, the layout and the controls.
 */
import { getCellulare, getTelefono } from '../forms/indirizzo/address-controls';
import { NEW_SITE } from '../forms/indirizzo/site-controls';
import { billingAddressForm } from '../forms/indirizzo-fatturazione/billing-address-form';
import { SpecializedFormFactory } from '../models/specialized-form';
import { addressLayout } from './address-layout';
import { getSede } from './get-sede';

export const GetIndirizzoFatturazioneUserV2: SpecializedFormFactory = (injector, parameters) => {
  const form = injector.getQorFormBuilder();
  return billingAddressForm(injector, parameters, {
    form,
    layout: addressLayout({ title: 'Gestione sedi', rows: [['SediDaAssociare']] }),
    // The controls are made in a callback because `billingAddressForm` provides `sites`, the
    // source of the list.
    controls: (sites) => ({
      SEDE: getSede(sites, form, NEW_SITE),
      Telefono: getTelefono(form),
      Cellulare: getCellulare(form),
    }),
  });
};
