import { AbstractControl, ValidationErrors } from '@angular/forms';

/** Sixteen characters; the letters L to V may stand for digits where two people would share a code. */
const FISCAL_CODE = /^[A-Z]{6}[\dLMNP-V]{2}[ABCDEHLMPRST][\dLMNP-V]{2}[A-Z][\dLMNP-V]{3}[A-Z]$/;
const ODD_PLACE_VALUES = [
  1, 0, 5, 7, 9, 13, 15, 17, 19, 21, 2, 4, 18, 20, 11, 3, 6, 8, 12, 14, 16, 10, 22, 25, 24, 23,
];

export class DaloValidators {
  /** Refuses a value that is no well-formed Italian tax code, its control letter included. */
  static fiscalCode(control: AbstractControl): ValidationErrors | null {
    const value = String(control.value ?? '').toUpperCase();
    return !value || isFiscalCode(value) ? null : { cfisc: true };
  }

  /** Refuses a value that is no Italian VAT number: eleven digits, of which the last checks the others. */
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
    return total + (index % 2 === 0 ? ODD_PLACE_VALUES[value] : value);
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
