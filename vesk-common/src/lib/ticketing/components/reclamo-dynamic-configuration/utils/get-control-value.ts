import { AbstractControl } from '@angular/forms';
import { Observable, map, skipWhile } from 'rxjs';
import { followSiblings } from '@qor/forms/follow-siblings';

/**
 * Emits the value of the control `controlName`, once it has one, and each new value. `currentControl` is its group or a
 * control beside it. A disabled control has no value, unless the whole group is disabled.
 */
export function getControlValue<T = unknown>(
  currentControl: AbstractControl,
  controlName: string,
): Observable<T> {
  const control = currentControl.get([controlName]) ?? currentControl;
  const group = control.parent;
  if (!group) {
    throw new Error(`There is no control "${controlName}": the one that asks stands in no group yet.`);
  }
  // Wrapped in an array, so that a new list with equal items is emitted too.
  return followSiblings(control, () => [group.value[controlName] as T]).pipe(
    map(([value]) => value),
    skipWhile((value) => value === undefined),
  );
}
