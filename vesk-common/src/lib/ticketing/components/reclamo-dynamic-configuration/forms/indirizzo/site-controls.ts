/*
 * Provides what a form needs to offer sites: the entry for a new one, the label of an existing
 * one, and the field for the supply sites to link. That field follows `SEDE`, so both have to be
 * in the same group.
 */
import { Observable, combineLatest, map } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { Sede, getSedi } from '../../http-requests/get-sedi';
import { getSediFornituraNonAssociate } from '../../http-requests/get-sedi-fornitura-non-associate';
import { getControlValue } from '../../utils/get-control-value';
import { choicesFrom } from '@vesk-common/forms/choices-from';

/**
 * The value has to stay null: `chosenSite` passes null on as "no site", for which `addressOf`
 * empties the fields.
 */
export const NEW_SITE = { value: null, label: 'Nuova sede' };

/** The label of a site, with its id. */
export function siteText({ idsede, descrizioneSede, indirizzo, localita }: Sede): string {
  // A missing part leaves its place empty: 7, null, "Via Po" and "Torino" give "7 -  - Via Po -
  // Torino".
  return [idsede, descrizioneSede, indirizzo, localita].map((part) => part ?? '').join(' - ');
}

/**
 * The field for the sites whose bills are sent to the address of the form. A read-only request may name any site, so
 * all are loaded for it.
 */
export function getSediDaAssociare(
  idAnagrafica: number,
  isDisabled$: Observable<boolean>,
  client: ApiHttpClient,
  form: QorFormBuilder,
): QorFormControl {
  const everySite = () =>
    getSedi(client, idAnagrafica).pipe(
      map((data) => (data?.sedi ?? []).map((sede) => ({ id: sede.idsede, text: siteText(sede) }))),
    );
  const freeSites = (idSede: number | null) =>
    getSediFornituraNonAssociate(client, idAnagrafica, idSede).pipe(
      map((sedi) => sedi.map(({ idSede: id, descrizione: text }) => ({ id, text }))),
    );
  // `combineLatest` waits for both sources, so nothing is loaded before `isDisabled$` has emitted.
  // Ids become text, so site 12 has the value "12".
  const sites = (control: QorFormControl) =>
    combineLatest([isDisabled$, getControlValue<number | null>(control, 'SEDE')]).pipe(
      choicesFrom(
        ([isDisabled, idSede]) => (isDisabled ? everySite() : freeSites(idSede)),
        ({ id, text }) => ({ value: String(id), label: text }),
      ),
    );
  return form.selectMultiple(null, 'Sedi di fornitura da associare alla sede di fatturazione', sites, {
    emptyText: 'Non ci sono forniture da associare',
    triggerMode: 'full',
  });
}
