import { AbstractControl, FormGroup, ValidationErrors } from '@angular/forms';
import { isRefusedUnchecked } from '@qor/forms/unchecked';

/** The error of a control while its file is being uploaded. */
export const UPLOADING: ValidationErrors = { uploading: true };

/** True if the only errors are files that are being uploaded, and checks that the server could not make. */
export function hasOnlyPendingErrors(form: AbstractControl): boolean {
  return form instanceof FormGroup
    ? Object.values(form.controls).every((control) => !control.invalid || hasOnlyPendingErrors(control))
    : form.hasError('uploading') || isRefusedUnchecked(form);
}
