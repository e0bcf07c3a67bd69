import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import { DaloValidators } from '@dalo/validators/dalo-validators';
import { formatValidator, ibanFormatValidator } from '@vesk-common/validators/format-validator';
import { FieldValidatorSet } from '@vesk-contracts/models/field-settings';
import { ZELK_ERRORS } from '../const/zelk-errors';

/** The format of a person's tax code, in which letters can stand for digits. */
const CODFISC = /^[a-z]{6}[\dlmnp-v]{2}[abcdehlmprst][\dlmnp-v]{2}[a-z][\dlmnp-v]{3}[a-z]$/i;

export const CodFiscFormatValidator = formatValidator(
  CODFISC,
  'Il codice fiscale ha 16 caratteri, come RSSMRA80A01H501U',
);
const codFiscOrCompany = formatValidator(
  CODFISC,
  'Controlla il codice fiscale: ha 16 caratteri, come RSSMRA80A01H501U, o 11 cifre per un’azienda',
);
export const PodFormatValidator = formatValidator(
  /^it\d{3}e\d{7,8}[\da-z]$/i,
  'Il POD ha 14 o 15 caratteri, come IT001E12345678',
);
export const PdrFormatValidator = formatValidator(/^\d{14}$/, 'Il PDR ha 14 cifre');
export const UsernameFormatValidator = formatValidator(
  /^[\da-z\\\]^_. @]*$/i,
  'Usa solo lettere senza accento, numeri, punti, “_” e “@”',
);
export const IbanFormatValidator = ibanFormatValidator(/^[\da-z]{12,31}$/i);

export function PIVAFormatValidator(control: AbstractControl): ValidationErrors | null {
  return DaloValidators.piva(control) && ZELK_ERRORS.pivaValid.factory(false);
}

/** The tax code of a company has eleven digits, like a VAT number. Sole traders have the tax code of a person. */
export const CodFiscOrCompanyFormatValidator: ValidatorFn = (control) =>
  DaloValidators.piva(control) && codFiscOrCompany(control);

export const PIVA_VALIDATOR_FACTORY = (): FieldValidatorSet => ({ validators: PIVAFormatValidator });
