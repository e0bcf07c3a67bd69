import { Observable, filter, map, skip } from 'rxjs';
import { followSiblings } from '@qor/forms/follow-siblings';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { Sede } from '../../http-requests/get-sedi';
import { getControlValue } from '../../utils/get-control-value';

const FIELDS: Readonly<Record<string, keyof Sede>> = {
  CAP: 'cap',
  Cellulare: 'cellulare',
  Civico: 'civico',
  DescrizioneSede: 'descrizioneSede',
  Email: 'email',
  Frazione: 'frazione',
  IDDUG: 'iDDUG',
  Localita: 'localita',
  Provincia: 'provincia',
  Telefono: 'telefono',
  Toponimo: 'toponimo',
};

/** The values of the form for a site, by control. Without a site all are null. */
export function addressOf(site: Sede | null): Record<string, unknown> {
  const values = Object.entries(FIELDS).map(([name, field]) => [name, site?.[field] ?? null]);
  const address = Object.fromEntries(values);
  return { ...address, Toponimo: address.Toponimo || (site?.indirizzo ?? null) };
}

/**
 * Emits the site that the customer chooses under `SEDE`, and null for a new one. Emits nothing while a stored request
 * is loaded, because its address may differ from that of its site. The address also stays when its site is no longer
 * offered.
 */
export function chosenSite(group: QorFormGroup, offered: () => readonly Sede[]): Observable<Sede | null> {
  const control = group.controls['SEDE'] as QorFormControl;
  return getControlValue<number | null>(group, 'SEDE').pipe(
    filter(() => !group.isLoading && !control.dropped()),
    map((chosen) => (chosen === null ? null : offered().find(({ idsede }) => idsede === chosen))),
    filter((site) => site !== undefined),
  );
}

/** Empties the hamlet when the customer chooses another town, also if the list of its hamlets doesn't load. */
export function emptyHamlet(group: QorFormGroup): void {
  const { Frazione } = group.controls;
  followSiblings(Frazione, ({ Provincia, Localita }) => [Provincia, Localita].join())
    .pipe(
      skip(1),
      filter(() => !group.isLoading),
    )
    .subscribe(() => Frazione.setValue(null));
}
