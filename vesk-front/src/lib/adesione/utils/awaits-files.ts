import { AbstractControl, FormGroup, ValidationErrors } from '@angular/forms';

/** What is wrong with a control whose file is still going up. */
export const UPLOADING: ValidationErrors = { uploading: true };

/** Nothing is wrong with the form but that files are on their way. */
export function awaitsFiles(form: AbstractControl): boolean {
  return form instanceof FormGroup
    ? Object.values(form.controls).every((control) => !control.invalid || awaitsFiles(control))
    : form.hasError('uploading');
}
