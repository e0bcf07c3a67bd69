/*
 * Builds a form in which choosing one of the customer's legal sites fills in its address. One
 * request serves two consumers: the list of `SEDE`, and the subject `offered`, which lets
 * `chosenSite` work with whole sites instead of ids. The same subject triggers the one-time
 * preselection in a new form.
 */
import { BehaviorSubject, filter, map, take, tap } from 'rxjs';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { addressControls, getCellulare, getTelefono } from '../forms/indirizzo/address-controls';
import { addressOf, chosenSite, emptyHamlet } from '../forms/indirizzo/follow-site';
import { Sede, getSedi } from '../http-requests/get-sedi';
import { SpecializedFormFactory } from '../models/specialized-form';
import { addressLayout } from './address-layout';
import { getSede } from './get-sede';

/** The new residence of a customer, or the new registered office of a company. */
export const GetIndirizzoSedeLegaleUserV2: SpecializedFormFactory = (injector, { anagrafica }) => {
  const form = injector.getQorFormBuilder();
  const offered = new BehaviorSubject<readonly Sede[]>([]);
  const legalSites = () =>
    getSedi(injector.getAuthHttpService(), anagrafica!.idAnagrafica, [TipoSede.Legale], true).pipe(
      map((data) => data?.sedi ?? []),
      tap((sites) => offered.next(sites)),
    );
  const SEDE = getSede(legalSites, form);
  const formGroup = form.group(
    {
      SEDE,
      ...addressControls(injector.getLookupService(), form),
      Telefono: getTelefono(form),
      Cellulare: getCellulare(form),
      DataCambioResidenza: form.date(null, 'Data di cambio residenza', { required: true }),
    },
    addressLayout({ title: 'Data di cambio residenza', rows: [['DataCambioResidenza']] }),
  );
  // Loading an address also clears the date of the change, so a date typed for one site isn't
  // carried over to another.
  chosenSite(formGroup, () => offered.value)
    .pipe(filter((site) => site !== null))
    .subscribe((site) => formGroup.load({ ...addressOf(site), DataCambioResidenza: null }));
  emptyHamlet(formGroup);

  // A new form begins with the first site, because most customers have only one. Stored or typed values stay.
  const isNew = () =>
    !formGroup.readonly() && Object.values(formGroup.getRawValue()).every((value) => value === null);
  // Empty lists, such as the initial one, are dropped before `take(1)` and don't use up the single
  // attempt. `isNew` is asked after it: if the form already holds a value when the first sites
  // arrive, later lists preselect nothing either.
  offered
    .pipe(
      filter((sites) => sites.length > 0),
      take(1),
      filter(isNew),
    )
    .subscribe(([first]) => SEDE.setValue(first.idsede));
  return { title: 'Gestione residenza/sede legale', formGroup };
};
