import { AbstractControl } from '@angular/forms';
import { Observable, defer, distinctUntilChanged, isObservable, map, of, startWith } from 'rxjs';
import type { QorFormControl } from './form-control';
import { enabledValue } from './form-state';

/** A value that stands, one that changes, or what gives either to a control that has its place in the form. */
export type Live<T> = T | Observable<T> | ((control: QorFormControl) => T | Observable<T>);

export function follow<T>(live: Live<T>, control: QorFormControl): Observable<T> {
  return defer(() => {
    const source = typeof live === 'function' ? (live as (control: QorFormControl) => T)(control) : live;
    return isObservable(source) ? (source as Observable<T>) : of(source as T);
  });
}

/**
 * Follows what stands beside a control, from now on. Rules read the group and not the events of single fields:
 * those come while other fields still hold what they held before.
 */
export function followSiblings<R>(
  control: AbstractControl,
  read: (siblings: Record<string, unknown>) => R,
): Observable<R> {
  return defer(() => {
    const group = control.parent;
    if (!group) {
      throw new Error('A control without a group has nothing beside it.');
    }
    return group.valueChanges.pipe(
      startWith(null),
      map(() => read(enabledValue(group))),
      distinctUntilChanged(),
    );
  });
}

/** A rule that follows one field of the same group: `hidden: observeFormValue('tipo', (tipo) => tipo !== 'B')`. */
export function observeFormValue<V = unknown>(
  name: string,
  test: (value: V) => boolean,
): (control: AbstractControl) => Observable<boolean> {
  return (control) => followSiblings(control, (siblings) => test(siblings[name] as V));
}
