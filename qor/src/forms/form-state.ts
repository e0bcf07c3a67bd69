import { AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { Observable, defer, filter, map, startWith, take } from 'rxjs';

export function childrenOf(control: AbstractControl | null): AbstractControl[] {
  return control instanceof FormGroup || control instanceof FormArray ? Object.values(control.controls) : [];
}

export function fieldsOf(control: AbstractControl): AbstractControl[] {
  const children = childrenOf(control);
  return children.length ? children.flatMap(fieldsOf) : [control];
}

/** `take` brings back what the customer has written before: what it changes is dirty again. */
export function restoreWritten(form: AbstractControl, take: () => void): void {
  const before = fieldsOf(form).map((field) => ({ field, value: field.value as unknown }));
  take();
  for (const { field } of before.filter(({ field, value }) => field.value !== value)) {
    field.markAsDirty();
    field.updateValueAndValidity({ emitEvent: false });
  }
}

/** What the enabled controls hold, also where there are none: `value` would then hold all of them. */
export function enabledValue(group: AbstractControl): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries((group as FormGroup).controls)
      .filter(([, control]) => control.enabled)
      .map(([name, control]) => [name, control instanceof FormGroup ? enabledValue(control) : control.value]),
  );
}

/**
 * Whether everything in a form is right, as soon as the first thing that is wrong is known for sure: the customer is
 * led there, past nothing that a running check may still refuse.
 */
export function settled(form: AbstractControl): Observable<boolean> {
  return defer(() =>
    form.statusChanges.pipe(
      startWith(null),
      map(() => firstDoubt(form)),
      filter((doubt) => doubt !== 'PENDING'),
      map((doubt) => !doubt),
      take(1),
    ),
  );
}

function firstDoubt(control: AbstractControl): 'INVALID' | 'PENDING' | null {
  if (control.disabled || control.valid) {
    return null;
  }
  for (const child of childrenOf(control)) {
    const doubt = firstDoubt(child);
    if (doubt) {
      return doubt;
    }
  }
  return control.errors ? 'INVALID' : control.pending ? 'PENDING' : null;
}
