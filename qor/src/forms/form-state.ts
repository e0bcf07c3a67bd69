import { AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { Observable, defer, filter, map, startWith, take } from 'rxjs';

export function childrenOf(control: AbstractControl | null): AbstractControl[] {
  return control instanceof FormGroup || control instanceof FormArray ? Object.values(control.controls) : [];
}

/** What the enabled controls hold, also where there are none: `value` would then hold all of them. */
export function enabledValue(group: AbstractControl): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries((group as FormGroup).controls)
      .filter(([, control]) => control.enabled)
      .map(([name, control]) => [name, control instanceof FormGroup ? enabledValue(control) : control.value]),
  );
}

/** Whether everything in a form is right, once its running checks have ended. One error is enough to know. */
export function settled(form: AbstractControl): Observable<boolean> {
  return defer(() =>
    form.statusChanges.pipe(
      startWith(null),
      map(() => (hasErrors(form) ? false : form.pending ? null : true)),
      filter((valid) => valid !== null),
      take(1),
    ),
  );
}

function hasErrors(control: AbstractControl): boolean {
  return control.enabled && (control.errors !== null || childrenOf(control).some(hasErrors));
}
