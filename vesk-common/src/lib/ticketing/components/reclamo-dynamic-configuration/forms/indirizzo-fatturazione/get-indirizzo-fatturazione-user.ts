/*
 * Builds the customer's form for a billing address by handing a layout and three controls to
 * `billingAddressForm`. That function passes in the customer's sites, from which the choices of
 * `SEDE` are made.
 */
import { map, of } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorLayoutField, toGroupLayout } from '@vesk-common/forms/forms.service';
import { SpecializedFormFactory } from '../../models/specialized-form';
import { choicesFrom } from '@vesk-common/forms/choices-from';
import { NEW_SITE, siteText } from '../indirizzo/site-controls';
import { billingAddressForm } from './billing-address-form';

const third = (name: string): QorLayoutField => ({ name, size: [12, 4, 4, 4] });
const half = (name: string): QorLayoutField => ({ name, size: [12, 6, 6, 4] });

/**
 * Only `SEDE`, `Telefono` and `Cellulare` get their controls below; the other names rely on
 * `billingAddressForm`.
 */
const LAYOUT = toGroupLayout([
  { rows: [['SEDE']] },
  {
    title: 'Indirizzo',
    rows: [
      [
        ...['Provincia', 'Localita', 'CAP', 'IDDUG', 'Toponimo', 'Civico'].map(third),
        ...['Frazione', 'DescrizioneSede'].map(half),
      ],
    ],
  },
  { title: 'Contatti', rows: [[...['Telefono', 'Cellulare'].map(half), 'Email']] },
  { title: 'Gestione sedi', rows: [['SediDaAssociare']] },
]);

export const GetIndirizzoFatturazioneUser: SpecializedFormFactory = (injector, parameters) => {
  const form = injector.get(QorFormBuilder);
  // A plain text input of up to 20 characters, unlike `getTelefono`, which uses
  // `form.phoneNumber`.
  const phone = (label: string) =>
    form.input(null, label, { autocomplete: 'tel', emptiedIsNull: true, maxLength: 20 });
  return billingAddressForm(injector, parameters, {
    form,
    layout: LAYOUT,
    // `NEW_SITE` is added only once there is a list, since a null or undefined one passes through
    // unchanged. The select starts at null, which is also the value of `NEW_SITE`.
    controls: (sites) => ({
      SEDE: form.select(
        null,
        'Sede di fatturazione',
        of(null).pipe(
          choicesFrom(sites, (site) => ({ value: site.idsede, label: siteText(site) })),
          map((items) => items && [...items, NEW_SITE]),
        ),
        { holds: 'number', triggerMode: 'full' },
      ),
      Telefono: phone('Telefono'),
      Cellulare: phone('Cellulare'),
    }),
  });
};
