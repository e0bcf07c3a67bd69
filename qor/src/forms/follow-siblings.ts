import { AbstractControl } from '@angular/forms';
import { EMPTY, Observable, defer, distinctUntilChanged, map, startWith } from 'rxjs';
import { enabledValue } from './form-state';

/** Emits at once, and after each change of the control's group. */
export function followGroup(control: AbstractControl): Observable<unknown> {
  return defer(() => (control.parent?.valueChanges ?? EMPTY).pipe(startWith(null)));
}

/**
 * Follows values of the control's group: `read` picks one, or a list of several. Rules use it instead of the
 * `valueChanges` of one field, because those come while other fields still have their old values.
 */
export function followSiblings<R>(
  control: AbstractControl,
  read: (siblings: Record<string, unknown>) => R,
): Observable<R> {
  return followGroup(control).pipe(
    map(() => read(enabledValue(control.parent!))),
    distinctUntilChanged<R>(isSame),
  );
}

/** A rule that follows one field of the same group: `hidden: observeFormValue('tipo', (tipo) => tipo !== 'B')`. */
export function observeFormValue<V = unknown, R = boolean>(
  name: string,
  read: (value: V) => R,
): (control: AbstractControl) => Observable<R> {
  return (control) => followSiblings(control, (siblings) => read(siblings[name] as V));
}

function isSame(before: unknown, now: unknown): boolean {
  return Array.isArray(before) && Array.isArray(now)
    ? before.length === now.length && before.every((one, index) => one === now[index])
    : before === now;
}
