import { Observable, of, switchMap } from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { childrenOf } from '@qor/forms/form-state';

/** The form with the site of the forecasts. */
export type SedeForm = QorFormGroup<{ idSede: QorFormControl<number | null> }>;

/** Shows the errors of both forms, and scrolls to that of the site first, because it is at the top. */
export function checkWithSede(sedeForm: SedeForm, form: QorFormGroup): Observable<boolean> {
  // Validated again, because a check may have failed before, or the day may have changed.
  childrenOf(form).forEach((control) => control.updateValueAndValidity());
  form.markAllAsTouched();
  return sedeForm.check().pipe(switchMap((valid) => (valid ? form.check() : of(false))));
}
