import { AbstractControl, FormGroup, ValidationErrors } from '@angular/forms';
import { isRefusedUnchecked } from '@qor/forms/unchecked';

/** What is wrong with a control whose file is still going up. */
export const UPLOADING: ValidationErrors = { uploading: true };

/** Nothing is wrong with the form but what is still to come: files on their way, and what could not be asked for. */
export function onlyAwaits(form: AbstractControl): boolean {
  return form instanceof FormGroup
    ? Object.values(form.controls).every((control) => !control.invalid || onlyAwaits(control))
    : form.hasError('uploading') || isRefusedUnchecked(form);
}
