import { AbstractControl } from '@angular/forms';
import { Observable, defer, filter, map, startWith, takeUntil } from 'rxjs';

interface ValueOptions {
  /** Unless false, the current value is emitted first. */
  emitInitialValue?: boolean;
  /** Emits only when the value of one of these keys has changed. */
  partial?: readonly string[];
}

/** A control's value after each change. Read from the control, because the event may have an older value. */
export function controlValueObservable<T = unknown>(
  control: AbstractControl<T>,
  { emitInitialValue = true, partial }: ValueOptions = {},
  until?: Observable<unknown>,
): Observable<T> {
  return defer(() => {
    let last: Record<string, unknown> = {};
    const changes = emitInitialValue ? control.valueChanges.pipe(startWith(null)) : control.valueChanges;
    return (until ? changes.pipe(takeUntil(until)) : changes).pipe(
      map(() => control.value),
      filter((value) => {
        const next = (value ?? {}) as Record<string, unknown>;
        const counts = !partial || partial.some((key) => next[key] !== last[key]);
        last = counts ? next : last;
        return counts;
      }),
    );
  });
}

/** A rule for `hidden` that reads the values of the control's group. */
export function hiddenIfGroupValue<T>(
  predicate: (value: T) => boolean,
  partial?: readonly string[],
): (control: AbstractControl) => Observable<boolean> {
  return (control) =>
    controlValueObservable(control.parent as AbstractControl<T>, { partial }).pipe(map(predicate));
}
