/*
 * Builds the choice of the account's holder and the fields with the holder's data.
 * `IDIntestatario` decides whether the data can be typed, and the holder's kind decides whether
 * the fields of a person or those of a company appear. The kind comes from `followHolderKind`,
 * which reads the sibling fields and may have to look the contact up. Choosing a known contact
 * only locks the fields here; `followChoices` writes the data into them.
 */
import { Validators } from '@angular/forms';
import { combineLatest, map } from 'rxjs';
import { DaloValidators } from '@dalo/validators/dalo-validators';
import { QorFormControl } from '@qor/forms/form-control';
import { observeFormValue } from '@qor/forms/follow-siblings';
import { followHolderKind, offeredContacts } from '../functions/contatti';
import { TipoPersona } from '../functions/get-parameters';
import { NEW_CONTACT } from '../functions/selection-mode';
import { ContiCorrentiDesign, ContiCorrentiSources } from '../sources';

const KINDS: { value: TipoPersona; label: string }[] = [
  { value: 'F', label: 'Fisico' },
  { value: 'G', label: 'Giuridico' },
];

/** The fields of the account's holder: a known contact or a new one. */
export function intestatarioControls(
  { form, phone }: ContiCorrentiDesign,
  { contatti$, findContatto, parameters }: ContiCorrentiSources,
) {
  const { intestatarioSelectionMode: mode, intestatarioTipoPersona: only, isDisabled$ } = parameters;
  // The list stays null or undefined until the contacts are loaded. After that, the operators'
  // mode and filter on the kind both apply.
  const contatti = contatti$.pipe(map((all) => all && offeredContacts(all, mode, only)));
  // A known bank has a positive id. A comparison with null gives false, so without a choice there
  // is no known bank.
  const hasBank = observeFormValue<number>('IDBanca', (id) => id > 0);
  // The data of a known contact can't be changed.
  const disabled = observeFormValue('IDIntestatario', (id) => id !== NEW_CONTACT);
  // Shared by the fields that only one kind of holder has: name, surname and tax code for 'F', VAT
  // number and company name for 'G'.
  const ofKind = (kind: TipoPersona) => ({
    disabled,
    emptiedIsNull: true,
    // While the kind is null, it differs from both 'F' and 'G', so both groups stay hidden. During
    // a lookup nothing is emitted, and the fields stay as they were.
    hidden: (control: QorFormControl) =>
      followHolderKind(control, findContatto, isDisabled$).pipe(map((found) => found !== kind)),
    required: true,
  });
  const person = ofKind('F');
  const company = ofKind('G');
  // The phone numbers suit either kind, so they need only a chosen contact and aren't required.
  const ofAnybody = {
    disabled,
    emptiedIsNull: true,
    hidden: observeFormValue('IDIntestatario', (id) => !id),
  };
  return {
    IDIntestatario: form.select(null, 'Intestatario del conto corrente', contatti, {
      holds: 'text',
      disabled: false,
      // A known bank already has its holder, and a disabled form allows no new choice. One true is
      // enough: [false, true] hides the field.
      hidden: (control) =>
        combineLatest([hasBank(control), isDisabled$]).pipe(map((hides) => hides.includes(true))),
      required: true,
    }),
    TipoPersona: form.select(
      null,
      'Tipo persona del nuovo contatto',
      KINDS.filter(({ value }) => !only || value === only),
      { hidden: disabled, required: true },
    ),
    Nome: form.input(null, 'Nome', { ...person, validators: Validators.minLength(2) }),
    Cognome: form.input(null, 'Cognome', { ...person, validators: Validators.minLength(2) }),
    CodiceFiscale: form.code(null, 'Codice fiscale', { ...person, validators: DaloValidators.fiscalCode }),
    PIVA: form.code(null, 'Partita IVA', { ...company, validators: DaloValidators.piva }),
    RagSoc: form.input(null, 'Ragione sociale', { ...company, validators: Validators.minLength(2) }),
    Telefono: phone('Telefono', ofAnybody),
    Cellulare: phone('Cellulare', ofAnybody),
  };
}
