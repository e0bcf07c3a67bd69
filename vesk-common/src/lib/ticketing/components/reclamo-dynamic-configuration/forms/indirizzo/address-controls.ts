/*
 * Builds the controls of an address, in which one choice narrows the next: the province selects
 * the towns, the town selects the postcodes, and both together select the hamlets. The dependent
 * fields find the others by control name, so they have to sit in one group under the names that
 * `addressControls` gives them. Towns, postcodes and hamlets are stored by name, provinces and
 * street types by id.
 */
import { Observable, filter, map, of } from 'rxjs';
import { qorRenderInput } from '@qor/forms/fields/render';
import { followSiblings } from '@qor/forms/follow-siblings';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { QorListItem } from '@qor/select/list-item';
import { LookupBase } from '@vesk-common/lookup/models/lookup-base';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { getControlValue } from '../../utils/get-control-value';
import { choicesFrom } from '@vesk-common/forms/choices-from';

type Lookup = Observable<readonly LookupBase[]>;

const byId = ({ id, description }: LookupBase): QorListItem => ({ value: id, label: description });
/**
 * The description serves as value and label, because postcodes and hamlets are looked up by the
 * name of the town, not by an id.
 */
const byName = ({ description }: LookupBase): QorListItem => ({ value: description, label: description });

/** The fields of an address, with choices from the retailer's tables. Requests are stored under these names. */
export function addressControls(lookups: LookupService, form: QorFormBuilder) {
  // The lookups without arguments are called while the controls are built. Those for towns and
  // hamlets are passed as functions, because their arguments are known only once something is
  // chosen.
  return {
    Provincia: getProvincia(lookups.getProvinces(), form),
    Localita: getLocalita((provincia) => lookups.getComuni(provincia), form),
    CAP: getCAP(lookups.getCap(), form),
    IDDUG: getIDDug(lookups.getTipoIndirizzi(), form),
    Toponimo: getToponimo(form),
    Civico: getCivico(form),
    Frazione: getFrazione((provincia, localita) => lookups.getFrazioni(provincia, localita), form),
    DescrizioneSede: getDescrizioneSede(form),
    Email: getEmail(form),
  };
}

export function getProvincia(provinces$: Lookup, form: QorFormBuilder): QorFormControl {
  return form.select(null, 'Provincia', of(null).pipe(choicesFrom(() => provinces$, byId)), {
    required: true,
  });
}

export function getLocalita(getComuni$: (provincia: string) => Lookup, form: QorFormBuilder): QorFormControl {
  // A null province is held back, so `getComuni$` is called only with a real one.
  const towns = (control: QorFormControl) =>
    getControlValue<string | null>(control, 'Provincia').pipe(
      filter((provincia) => provincia !== null),
      choicesFrom(getComuni$, byName),
    );
  return form.select(null, 'Località', towns, { required: true, emptyText: 'Scegli prima la provincia' });
}

/** In the list of all postcodes, `id` is the name of the town. */
export function getCAP(elencoCap$: Lookup, form: QorFormBuilder): QorFormControl {
  // Without a town the list is empty. Otherwise the full list is filtered here: for "Roma", a row
  // with the id "Roma" and the description "00118" stays, and "00118" becomes value and label.
  const ofTown = (town: string | null) =>
    town ? elencoCap$.pipe(map((all) => all.filter(({ id }) => id === town))) : of([]);
  const codes = (control: QorFormControl) =>
    getControlValue<string | null>(control, 'Localita').pipe(choicesFrom(ofTown, byName));
  return form.select(null, 'CAP', codes, { required: true, emptyText: 'Scegli prima la località' });
}

export function getIDDug(tipoIndirizzo$: Lookup, form: QorFormBuilder): QorFormControl {
  return form.select(null, 'Tipo indirizzo', of(null).pipe(choicesFrom(() => tipoIndirizzo$, byId)), {
    required: true,
  });
}

/**
 * Shown as "Indirizzo" but stored as `Toponimo`; the street type has its own field, `IDDUG`.
 */
export function getToponimo(form: QorFormBuilder): QorFormControl {
  return form.input(null, 'Indirizzo', { maxLength: 100, required: true });
}

export function getCivico(form: QorFormBuilder): QorFormControl {
  return form.input(null, 'Civico', { maxLength: 20, required: true });
}

export function getFrazione(
  getFrazioni$: (provincia: string | null, localita: string | null) => Lookup,
  form: QorFormBuilder,
): QorFormControl {
  // A change of province or town asks for a new list. Nulls are passed on here, unlike in
  // `getLocalita`, so `getFrazioni$` has to accept them.
  const hamlets = (control: QorFormControl) =>
    followSiblings(control, ({ Provincia, Localita }) => [Provincia, Localita] as (string | null)[]).pipe(
      choicesFrom(([provincia, localita]) => getFrazioni$(provincia, localita), byName),
    );
  return form.select(null, 'Frazione', hamlets);
}

export function getDescrizioneSede(form: QorFormBuilder): QorFormControl {
  return form.input(null, 'Descrizione', { emptiedIsNull: true, maxLength: 100 });
}

/**
 * Not part of `addressControls`, so a form that wants a phone number adds the control itself.
 */
export function getTelefono(form: QorFormBuilder): QorFormControl {
  return form.phoneNumber(null, 'Telefono', { emptiedIsNull: true, trustsStored: true });
}

export function getCellulare(form: QorFormBuilder): QorFormControl {
  return form.phoneNumber(null, 'Cellulare', { emptiedIsNull: true, trustsStored: true });
}

export function getEmail(form: QorFormBuilder): QorFormControl {
  // Not `form.email`, because this field accepts any text.
  const field = qorRenderInput({ type: 'email', autocomplete: 'email', maxLength: 255 });
  // The limit of 255 characters is given to the input above, not to the control as in
  // `getToponimo`.
  return form.control(null, 'Email', field, { emptiedIsNull: true });
}
