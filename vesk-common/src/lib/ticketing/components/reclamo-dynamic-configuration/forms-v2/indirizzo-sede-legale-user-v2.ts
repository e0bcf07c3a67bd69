import { ReplaySubject, filter, map, take, tap } from 'rxjs';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { addressControls, getCellulare, getTelefono } from '../forms/indirizzo/address-controls';
import { addressOf, chosenSite } from '../forms/indirizzo/follow-site';
import { getSedi } from '../http-requests/get-sedi';
import { SpecializedFormFactory } from '../models/specialized-form';
import { addressLayout } from './address-layout';
import { getSede } from './get-sede';

/** The new residence of a customer, or the new registered office of a company. */
export const GetIndirizzoSedeLegaleUserV2: SpecializedFormFactory = (injector, { anagrafica }) => {
  const form = injector.getQorFormBuilder();
  const legalSites = (forceReload = false) =>
    getSedi(injector.getAuthHttpService(), anagrafica!.idAnagrafica, [TipoSede.Legale], forceReload).pipe(
      map((data) => data?.sedi ?? []),
    );
  const offered = new ReplaySubject<number | undefined>(1);
  const SEDE = getSede(() => legalSites(true).pipe(tap((sites) => offered.next(sites[0]?.idsede))), form);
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
  chosenSite(formGroup, legalSites)
    .pipe(filter((site) => site !== null))
    .subscribe((site) => formGroup.patchValue({ ...addressOf(site), DataCambioResidenza: null }));

  // A new form begins with the first site, because most customers have only one. Stored or typed values stay.
  const isNew = () =>
    !formGroup.readonly() && Object.values(formGroup.getRawValue()).every((value) => value === null);
  offered
    .pipe(
      take(1),
      filter((first) => first !== undefined && isNew()),
    )
    .subscribe((first) => SEDE.setValue(first));
  return { title: 'Gestione residenza/sede legale', formGroup };
};
