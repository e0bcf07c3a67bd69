import { AbstractControl, ValidationErrors } from '@angular/forms';

/** The letters L to V can replace digits, so that two people never share a code. */
const FISCAL_CODE = /^[A-Z]{6}[\dLMNP-V]{2}[ABCDEHLMPRST][\dLMNP-V]{2}[A-Z][\dLMNP-V]{3}[A-Z]$/;
/** Values of the characters in odd positions, for the check letter. */
const ODD_POSITION_VALUES = [
  1, 0, 5, 7, 9, 13, 15, 17, 19, 21, 2, 4, 18, 20, 11, 3, 6, 8, 12, 14, 16, 10, 22, 25, 24, 23,
];

export class DaloValidators {
  /** Accepts an Italian tax code whose check letter is right, or an empty value. */
  static fiscalCode(control: AbstractControl): ValidationErrors | null {
    const value = String(control.value ?? '').toUpperCase();
    return !value || isFiscalCode(value) ? null : { cfisc: true };
  }

  /** Accepts an Italian VAT number (eleven digits, the last of which is a check digit), or an empty value. */
  static piva(control: AbstractControl): ValidationErrors | null {
    const value = String(control.value ?? '');
    return !value || isPartitaIva(value) ? null : { partitaIva: true };
  }
}

function isFiscalCode(code: string): boolean {
  if (!FISCAL_CODE.test(code)) {
    return false;
  }
  const sum = [...code.slice(0, 15)].reduce((total, character, index) => {
    const value = /\d/.test(character) ? Number(character) : character.charCodeAt(0) - 65;
    return total + (index % 2 === 0 ? ODD_POSITION_VALUES[value] : value);
  }, 0);
  return code.charCodeAt(15) - 65 === sum % 26;
}

function isPartitaIva(number: string): boolean {
  const sum = [...number].reduce((total, digit, index) => {
    const value = Number(digit) * (index % 2 === 0 ? 1 : 2);
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return /^\d{11}$/.test(number) && sum % 10 === 0;
}
