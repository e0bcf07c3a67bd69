import { Observable, of, switchMap } from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { childrenOf } from '@qor/forms/form-state';

/** The site that forecasts are for. */
export type SedeForm = QorFormGroup<{ idSede: QorFormControl<number | null> }>;

/** Shows all that is wrong, but leads to the site first: it stands above every other form and counts for it. */
export function checkWithSede(sedeForm: SedeForm, form: QorFormGroup): Observable<boolean> {
  // A check that could not run may do so now, and the day may have changed.
  childrenOf(form).forEach((control) => control.updateValueAndValidity());
  form.markAllAsTouched();
  return sedeForm.check().pipe(switchMap((valid) => (valid ? form.check() : of(false))));
}
