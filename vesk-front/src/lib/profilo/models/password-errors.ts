import { AbstractControl, FormGroup } from '@angular/forms';
import { presentErrors } from '@vesk-common/validators/present-errors';

/** Why the server refused to change a password. */
export interface PasswordChangeErrors {
  passwordValidatorErrors?: unknown;
  /** The new password must differ from this many earlier ones. */
  lastDistinctPasswordNumber?: number;
  /** Minutes to wait before the next change. */
  minutesBetweenPasswordChanges?: number;
  invalidCredential?: boolean;
  incompleteCredential?: boolean;
}

/** The same errors in the server's format for forgotten passwords. */
export interface RecoveryPasswordErrors {
  passwordErrors?: unknown;
  credentialErrors?: Pick<
    PasswordChangeErrors,
    'lastDistinctPasswordNumber' | 'minutesBetweenPasswordChanges'
  > | null;
}

/** Shows the server's errors at their fields. Returns false when none belongs to a field. */
export function passwordErrorsHandler(
  errors: PasswordChangeErrors | null | undefined,
  newPasswordControl: AbstractControl,
  currentPasswordControl?: AbstractControl,
): boolean {
  const ofNewPassword = presentErrors({
    policy: Boolean(errors?.passwordValidatorErrors),
    lastDistinctPasswordNumber: errors?.lastDistinctPasswordNumber,
    minutesBetweenPasswordChanges: errors?.minutesBetweenPasswordChanges,
  });
  const ofCurrentPassword = presentErrors({
    invalid: Boolean(errors?.invalidCredential),
    required: !errors?.invalidCredential && Boolean(errors?.incompleteCredential),
  });
  if (ofNewPassword) {
    endRunningCheck(newPasswordControl);
    newPasswordControl.setErrors(ofNewPassword);
  }
  if (ofCurrentPassword) {
    currentPasswordControl?.setErrors(ofCurrentPassword);
  }
  return Boolean(ofNewPassword || (currentPasswordControl && ofCurrentPassword));
}

/** Errors such as "password_required", for the direct controls of the group. */
export function getFormGroupErrors({ controls }: FormGroup): string[] {
  return Object.entries(controls).flatMap(([name, control]) =>
    Object.keys(control?.errors ?? {}).map((error) => `${name}_${error}`),
  );
}

/** Stops the check of a control that is still running, because its result would delete the server's errors. */
export function endRunningCheck(control: AbstractControl): void {
  const check = control.asyncValidator;
  control.clearAsyncValidators();
  control.updateValueAndValidity();
  control.setAsyncValidators(check);
}
