import { EMPTY, Observable, concat, filter, map, of, switchMap, withLatestFrom } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { Contatto } from '../../../http-requests/get-contatto';
import { getControlValue } from '../../../utils/get-control-value';
import { ContiCorrentiSources } from '../sources';
import { getBancheSelezionabili, toBankFields, toNewBankFields } from './banche';
import { toIntestatario, toSottoscrittore } from './contatti';
import { TipoPersona } from './get-parameters';
import { NEW_BANK, NEW_CONTACT } from './selection-mode';

type Fields = Record<string, unknown>;

/** What one choice of the customer writes into other fields, for as long as there is the form. */
export function followChoices(group: QorFormGroup, sources: ContiCorrentiSources): void {
  const { banche$, parameters } = sources;
  const findContatto = (id: string) => group.ask(sources.findContatto(id));
  const patch = (fields: Fields) => group.patchValue(fields);
  const hasNewBank = () => !(group.getRawValue().IDBanca > 0);

  /** What belonged to the contact before goes at once. A request that is loaded brings what belongs to its own. */
  const dataOf = (name: string, toFields: (contatto?: Contatto) => Fields): Observable<Fields> =>
    getControlValue<string | null | undefined>(group, name).pipe(
      switchMap((id) => {
        const nothing = group.dirty ? of(toFields()) : EMPTY;
        return !id || id === NEW_CONTACT ? nothing : concat(nothing, findContatto(id).pipe(map(toFields)));
      }),
    );
  const whileOpen = <T>(changes: Observable<T>): Observable<T> =>
    changes.pipe(
      withLatestFrom(parameters.isDisabled$),
      filter(([, isDisabled]) => !isDisabled),
      map(([change]) => change),
    );

  dataOf('IDIntestatario', toIntestatario).subscribe(patch);
  whileOpen(dataOf('IDReferente', toSottoscrittore)).subscribe(patch);

  // A company can't sign: until somebody is named, it needs another signatory.
  chosen<string>(group, 'IDIntestatario')
    .pipe(
      switchMap((id) =>
        id === NEW_CONTACT
          ? getControlValue<TipoPersona | null>(group, 'TipoPersona').pipe(map((kind) => kind === 'G'))
          : findContatto(id).pipe(map(({ piva }) => Boolean(piva))),
      ),
      filter(() => hasNewBank() && !group.getRawValue().IDReferente),
    )
    .subscribe((isCompany) => patch({ IntestatarioNoReferente: isCompany ? 'SI' : 'NO' }));

  whileOpen(getControlValue(group, 'IntestatarioNoReferente').pipe(filter((differs) => differs !== 'SI')))
    .pipe(filter(hasNewBank))
    .subscribe(() => patch({ IDReferente: null }));
  // Who said that somebody else signs sees at once that a name is missing.
  const { IntestatarioNoReferente, IDReferente } = group.controls;
  IntestatarioNoReferente.valueChanges
    .pipe(filter((differs) => differs === 'SI'))
    .subscribe(() => IDReferente.markAsTouched());

  chosen<number>(group, 'IDBanca')
    .pipe(
      switchMap((id) =>
        id === NEW_BANK
          ? of(toNewBankFields(parameters))
          : group.ask(banche$).pipe(
              map((banche) => getBancheSelezionabili(banche).filter(({ idbanca }) => idbanca === id)),
              switchMap((found) => found.map(toBankFields)),
            ),
      ),
    )
    .subscribe(patch);
}

function chosen<T>(group: QorFormGroup, name: string): Observable<T> {
  return getControlValue<T | null | undefined>(group, name).pipe(
    filter((id) => id !== null && id !== undefined),
  );
}
