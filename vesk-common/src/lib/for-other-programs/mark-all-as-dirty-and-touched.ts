import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** Makes every field of the form show its errors. */
export function markAllAsDirtyAndTouched(control: AbstractControl): void {
  control.markAsDirty();
  control.markAsTouched();
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl | null>(control.controls)
      .filter((child) => child !== null)
      .forEach(markAllAsDirtyAndTouched);
  }
}
