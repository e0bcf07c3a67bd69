import { AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { Observable, asapScheduler, defer, filter, map, observeOn, startWith, take } from 'rxjs';

export function childrenOf(control: AbstractControl | null): AbstractControl[] {
  return control instanceof FormGroup || control instanceof FormArray ? Object.values(control.controls) : [];
}

export function fieldsOf(control: AbstractControl): AbstractControl[] {
  const children = childrenOf(control);
  return children.length ? children.flatMap(fieldsOf) : [control];
}

/** Marks the fields that `restore` changes as dirty, because the customer has written these values before. */
export function restoreWritten(form: AbstractControl, restore: () => void): void {
  const before = fieldsOf(form).map((field) => ({ field, value: field.value as unknown }));
  restore();
  for (const { field } of before.filter(({ field, value }) => field.value !== value)) {
    field.markAsDirty();
    field.updateValueAndValidity({ emitEvent: false });
  }
}

/** The values of the enabled controls. It is empty if all are disabled, where `value` would have all of them. */
export function enabledValue(group: AbstractControl): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries((group as FormGroup).controls)
      .filter(([, control]) => control.enabled)
      .map(([name, control]) => [name, control instanceof FormGroup ? enabledValue(control) : control.value]),
  );
}

/**
 * Emits whether the form is valid. An error counts once all fields before it are checked, because the customer is led
 * to the first error.
 */
export function validityAfterChecks(form: AbstractControl): Observable<boolean> {
  return defer(() =>
    form.statusChanges.pipe(
      // When a list arrives, its field is checked before the fields that depend on the list have followed.
      observeOn(asapScheduler),
      startWith(null),
      map(() => firstProblem(form)),
      filter((problem) => problem !== 'PENDING'),
      map((problem) => !problem),
      take(1),
    ),
  );
}

function firstProblem(control: AbstractControl): 'INVALID' | 'PENDING' | null {
  if (control.disabled || control.valid) {
    return null;
  }
  for (const child of childrenOf(control)) {
    const problem = firstProblem(child);
    if (problem) {
      return problem;
    }
  }
  return control.errors ? 'INVALID' : control.pending ? 'PENDING' : null;
}
