/*
 * Builds the question whether the holder also signs, the choice of another signatory and the
 * fields with that person's data. The signatory is asked for only with a new bank, in a request
 * that is still open, after the answer 'SI'. For a company the question itself is hidden, and
 * `followChoices` sets the answer to 'SI', so the choice of a signatory appears. The suffix
 * `_Referente` keeps these controls apart from the holder's, as both sets end up in one form
 * group.
 */
import { Validators } from '@angular/forms';
import { combineLatest, map } from 'rxjs';
import { DaloValidators } from '@dalo/validators/dalo-validators';
import { observeFormValue } from '@qor/forms/follow-siblings';
import { followHolderKind, offeredContacts } from '../functions/contatti';
import { NEW_CONTACT } from '../functions/selection-mode';
import { ContiCorrentiDesign, ContiCorrentiSources } from '../sources';

/** The value answers "Are they different persons?", the label "Are they the same?". */
const SAME_PERSON = [
  { value: 'NO', label: 'Sì' },
  { value: 'SI', label: 'No' },
];

/** The fields of the person who signs the mandate, if that isn't the holder. */
export function sottoscrittoreControls(
  { either, form, phone }: ContiCorrentiDesign,
  { contatti$, findContatto, parameters }: ContiCorrentiSources,
) {
  const { isDisabled$, referenteSelectionMode: mode } = parameters;
  // Fixed to 'F', whatever filter the operators set for the holder. A contact whose kind is
  // unknown passes too, such as a new one or one that couldn't be loaded.
  const contatti = contatti$.pipe(map((all) => all && offeredContacts(all, mode, 'F')));
  const hasBank = observeFormValue<number>('IDBanca', (id) => id > 0);
  // Anything but 'SI' counts as "the holder signs", so a missing answer doesn't ask for a
  // signatory.
  const isHolder = observeFormValue('IntestatarioNoReferente', (answer) => answer !== 'SI');
  // The data are hidden until a signatory is chosen, and can be typed only for a new contact.
  const ofContact = {
    disabled: observeFormValue('IDReferente', (id) => id !== NEW_CONTACT),
    emptiedIsNull: true,
    hidden: observeFormValue('IDReferente', (id) => !id),
  };
  // For name, surname and tax code. The phone numbers take `ofContact` itself and so remain
  // optional.
  const typed = { ...ofContact, required: true };
  return {
    IntestatarioNoReferente: either('NO', 'Intestatario coincide con sottoscrittore', SAME_PERSON, {
      disabled: false,
      // A null kind, before a holder is chosen, leaves the question visible. Nothing is emitted
      // until the kind has been emitted once, as `combineLatest` waits for both.
      hidden: (control) =>
        combineLatest([hasBank(control), followHolderKind(control, findContatto, isDisabled$)]).pipe(
          map(([isKnownBank, kind]) => isKnownBank || kind === 'G'),
        ),
    }),
    IDReferente: form.select(null, 'Sottoscrittore: persona fisica con potere di firma sul conto', contatti, {
      holds: 'text',
      disabled: false,
      // Each of the three can hide the field alone: for a new bank in an open request, the answer
      // 'NO' gives [false, true, false], and 'SI' gives [false, false, false].
      hidden: (control) =>
        combineLatest([hasBank(control), isHolder(control), isDisabled$]).pipe(
          map((hides) => hides.includes(true)),
        ),
      required: true,
    }),
    TipoPersona_Referente: form.input('F', 'Tipo persona del sottoscrittore', { hidden: true }),
    Nome_Referente: form.input(null, 'Nome', { ...typed, validators: Validators.minLength(2) }),
    Cognome_Referente: form.input(null, 'Cognome', { ...typed, validators: Validators.minLength(2) }),
    CodiceFiscale_Referente: form.code(null, 'Codice fiscale', {
      ...typed,
      validators: DaloValidators.fiscalCode,
    }),
    Telefono_Referente: phone('Telefono', ofContact),
    Cellulare_Referente: phone('Cellulare', ofContact),
  };
}
