import { AbstractControl, FormGroup } from '@angular/forms';
import { presentErrors } from '@vesk-common/validators/present-errors';

/** Why the server refused to change a password. */
export interface PasswordChangeErrors {
  passwordValidatorErrors?: unknown;
  /** The new password is among that many last ones. */
  lastDistinctPasswordNumber?: number;
  /** Minutes to wait before the next change. */
  minutesBetweenPasswordChanges?: number;
  invalidCredential?: boolean;
  incompleteCredential?: boolean;
}

/** The same for a forgotten password, which the server words in another way. */
export interface RecoveryPasswordErrors {
  passwordErrors?: unknown;
  credentialErrors?: Pick<
    PasswordChangeErrors,
    'lastDistinctPasswordNumber' | 'minutesBetweenPasswordChanges'
  > | null;
}

/** Shows a refusal at the fields that it speaks of. False when it speaks of none. */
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

/** The errors of the group's own controls, each as the control's name, "_" and the error's. */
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
