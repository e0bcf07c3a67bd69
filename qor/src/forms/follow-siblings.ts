import { AbstractControl } from '@angular/forms';
import { Observable, defer, distinctUntilChanged, map, startWith } from 'rxjs';
import { enabledValue } from './form-state';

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
