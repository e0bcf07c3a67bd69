import { AbstractControl } from '@angular/forms';
import { Observable, map, skipWhile } from 'rxjs';
import { followSiblings } from '@qor/forms/follow-siblings';

/**
 * Follows a control of the group that is given, or one beside the control that is given: its value, once it has one, and
 * each new one. A disabled control has none, unless the whole group is disabled.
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
  // In a list of its own, a new list counts as a new value.
  return followSiblings(control, () => [group.value[controlName] as T]).pipe(
    map(([value]) => value),
    skipWhile((value) => value === undefined),
  );
}
