/*
 * Builds the six letters expected from surname and name, three each, and compares them with the
 * start of the code, ignoring case. Both halves rest on the same split into consonants and vowels.
 */
import { ValidatorFn } from '@angular/forms';
import { removeDiacritics } from './diacritics';

/** The first six letters of a tax code come from the surname and the name in two other fields of its group. */
export function fiscalCodeMatchNameSurnameValidator(
  nameFieldRefId: string,
  surnameFieldRefId: string,
): ValidatorFn {
  return ({ parent, value }) => {
    if (!parent) {
      return null;
    }
    const name = parent.get(nameFieldRefId);
    const surname = parent.get(surnameFieldRefId);
    if (!name || !surname) {
      throw new Error(
        'You must provide both nameField and surnameField form controllers in order to check the consistency with the fiscal code',
      );
    }
    // Nothing to compare yet: an empty field is no mismatch.
    if (!value || !name.value || !surname.value) {
      return null;
    }
    const start = (_getSurnameCode(surname.value) + _getNameCode(name.value)).toUpperCase();
    return value.toUpperCase().startsWith(start) ? null : { fiscalCode: { matchNameSurname: true } };
  };
}

export function _getSurnameCode(surname: string): string {
  const { consonants, vowels } = lettersOf(surname);
  // `Fo` gives `F`, `o` and the filler: `FoX`.
  return `${consonants}${vowels}XXX`.slice(0, 3);
}

export function _getNameCode(name: string): string {
  const { consonants, vowels } = lettersOf(name);
  // With four or more consonants the second is skipped: `Stella` has `S`, `t`, `l`, `l` and gives
  // `Sll`.
  return consonants.length > 3
    ? consonants[0] + consonants[2] + consonants[3]
    : `${consonants}${vowels}XXX`.slice(0, 3);
}

function lettersOf(text: string): { consonants: string; vowels: string } {
  // Folding comes first, or accented letters would be dropped as non-letters.
  const letters = removeDiacritics(text).replace(/[^a-z]/gi, '');
  return { consonants: letters.replace(/[aeiou]/gi, ''), vowels: letters.replace(/[^aeiou]/gi, '') };
}
