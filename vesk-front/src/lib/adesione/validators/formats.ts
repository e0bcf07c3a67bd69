import { AbstractControl, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { DaloValidators } from '@dalo/validators/dalo-validators';
import { FieldValidatorSet } from '@vesk-contracts/models/field-settings';
import { ZELK_ERRORS } from '../const/zelk-errors';

/** The format of a person's tax code, in which letters can stand for digits. */
export const CodFiscFormatValidator = Validators.pattern(
  /^[a-z]{6}[\dlmnp-v]{2}[abcdehlmprst][\dlmnp-v]{2}[a-z][\dlmnp-v]{3}[a-z]$/i,
);
export const PodFormatValidator = Validators.pattern(/^it\d{3}e\d{7,8}[\da-z]$/i);
export const PdrFormatValidator = Validators.pattern(/^\d{14}$/);
export const UsernameFormatValidator = Validators.pattern(/^[\da-z\\\]^_. @]*$/i);
export const IbanFormatValidator = Validators.pattern(/^[\da-z]{12,31}$/i);

export function PIVAFormatValidator(control: AbstractControl): ValidationErrors | null {
  return DaloValidators.piva(control) && ZELK_ERRORS.pivaValid.factory(false);
}

/** The tax code of a company has eleven digits, like a VAT number. Sole traders have the tax code of a person. */
export const CodFiscOrCompanyFormatValidator: ValidatorFn = (control) =>
  DaloValidators.piva(control) && CodFiscFormatValidator(control);

export const PIVA_VALIDATOR_FACTORY = (): FieldValidatorSet => ({ validators: PIVAFormatValidator });
