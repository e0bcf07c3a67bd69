import { EMPTY, Observable, concat, filter, map, merge, of, switchMap, withLatestFrom } from 'rxjs';
import { followSiblings } from '@qor/forms/follow-siblings';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { Contatto } from '../../../http-requests/get-contatto';
import { getControlValue } from '../../../utils/get-control-value';
import { ContiCorrentiSources } from '../sources';
import { getBancheSelezionabili, toBankFields, toNewBankFields } from './banche';
import { toIntestatario, toSottoscrittore } from './contatti';
import { NEW_BANK, NEW_CONTACT } from './selection-mode';

type Fields = Record<string, unknown>;

/** Fills in the fields that follow from another choice. */
export function followChoices(group: QorFormGroup, sources: ContiCorrentiSources): void {
  const { banche$, parameters } = sources;
  const findContatto = (id: string) => group.ask(sources.findContatto(id));
  const patch = (fields: Fields) => group.patchValue(fields);
  const hasNewBank = () => !(group.getRawValue().IDBanca > 0);
  /** While a stored request is loaded, its own values are written instead. */
  const unlessLoading = (toFields: () => Fields) => (group.isLoading ? EMPTY : of(toFields()));

  /** Emits the data of the chosen contact. Those of the one before are cleared at once. */
  const dataOf = (name: string, toFields: (contatto?: Contatto) => Fields): Observable<Fields> =>
    whileOpen(getControlValue<string | null | undefined>(group, name)).pipe(
      switchMap((id) => {
        const nothing = unlessLoading(toFields);
        return !id || id === NEW_CONTACT ? nothing : concat(nothing, findContatto(id).pipe(map(toFields)));
      }),
    );
  /** A sent request keeps the data with which it was sent. */
  const whileOpen = <T>(changes: Observable<T>): Observable<T> =>
    changes.pipe(
      withLatestFrom(parameters.isDisabled$),
      filter(([, isDisabled]) => !isDisabled),
      map(([change]) => change),
    );

  merge(dataOf('IDIntestatario', toIntestatario), dataOf('IDReferente', toSottoscrittore)).subscribe(patch);

  /** "SI" if the signatory isn't the holder, otherwise "NO". */
  const getAnswer = () => group.getRawValue().IntestatarioNoReferente;
  // A company can't sign. Without a signatory, the form asks for one.
  whileOpen(
    followSiblings(group.controls['IDIntestatario'], ({ IDIntestatario: id, TipoPersona: kind }) => [
      id,
      kind,
    ]),
  )
    .pipe(
      switchMap(([id, kind]) => {
        if (!id) {
          return EMPTY;
        }
        const { isLoading } = group;
        const before = getAnswer();
        // A stored answer stays, and so does one that the customer has changed while the holder was looked up.
        const isKept = () => isLoading || getAnswer() !== before;
        const isCompany$ =
          id === NEW_CONTACT
            ? of(kind === 'G')
            : findContatto(id as string).pipe(map(({ piva }) => Boolean(piva)));
        return isCompany$.pipe(filter((isCompany) => isCompany || !isKept()));
      }),
      filter(() => hasNewBank() && !group.getRawValue().IDReferente),
    )
    .subscribe((isCompany) => patch({ IntestatarioNoReferente: isCompany ? 'SI' : 'NO' }));

  const answer$ = getControlValue(group, 'IntestatarioNoReferente').pipe(filter(() => !group.isLoading));
  whileOpen(answer$.pipe(filter((answer) => answer !== 'SI')))
    .pipe(filter(hasNewBank))
    .subscribe(() => patch({ IDReferente: null, ...toSottoscrittore() }));
  // Touched, so that the customer sees at once that the signatory is missing.
  answer$
    .pipe(filter((answer) => answer === 'SI'))
    .subscribe(() => group.controls['IDReferente'].markAsTouched());

  whileOpen(getControlValue<number | null>(group, 'IDBanca'))
    .pipe(
      filter(Boolean),
      switchMap((id) =>
        id === NEW_BANK
          ? unlessLoading(() => toNewBankFields(parameters))
          : group.ask(banche$).pipe(
              map((banche) => getBancheSelezionabili(banche).filter(({ idbanca }) => idbanca === id)),
              switchMap((found) => found.map(toBankFields)),
            ),
      ),
    )
    .subscribe(patch);

  // Read-only choices that the retailer no longer offers are replaced by the current defaults.
  for (const name of ['MandatoSepaTipo', 'IDTipologiaIncasso']) {
    const control = group.controls[name] as QorFormControl;
    whileOpen(followSiblings(control, () => control.value as unknown))
      .pipe(filter(() => control.options.disabled === true && hasNewBank() && control.missing().length > 0))
      .subscribe(() => patch({ [name]: toNewBankFields(parameters)[name] }));
  }
}
