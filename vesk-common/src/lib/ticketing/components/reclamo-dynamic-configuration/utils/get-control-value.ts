import { AbstractControl } from '@angular/forms';
import { Observable, map } from 'rxjs';
import { controlValueObservable } from '@vesk-common/forms/control-values';

/**
 * Follows a control of the group that is given, or one beside the control that is given: its value now, and each new
 * one. A disabled control has none.
 */
export function getControlValue<T = unknown>(
  currentControl: AbstractControl,
  controlName: string,
): Observable<T> {
  const group = currentControl.get([controlName]) ? currentControl : currentControl.parent;
  if (!group) {
    throw new Error(`There is no control "${controlName}": the one that asks stands in no group yet.`);
  }
  return controlValueObservable<Record<string, T>>(group, { partial: [controlName] }).pipe(
    map((value) => value[controlName]),
  );
}
