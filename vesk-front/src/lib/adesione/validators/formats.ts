import { AbstractControl, ValidationErrors, Validators } from '@angular/forms';
import { DaloValidators } from '@dalo/validators/dalo-validators';
import { FieldValidatorSet } from '@vesk-contracts/models/field-settings';
import { ZELK_ERRORS } from '../const/zelk-errors';

/** Its form alone: whether the code is right is for the server to say. Letters may stand for digits. */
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

export const PIVA_VALIDATOR_FACTORY = (): FieldValidatorSet => ({ validators: PIVAFormatValidator });
