import { AbstractControl } from '@angular/forms';
import { Observable, defer, filter, map, startWith, takeUntil } from 'rxjs';

interface ValueOptions {
  /** Unless false, the value of now comes first. */
  emitInitialValue?: boolean;
  /** Only a change under one of these keys counts. */
  partial?: readonly string[];
}

/** A control's value, read when it changes: an event may carry an older one. */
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

/** A rule for `hidden` that looks at the whole group around the control. */
export function hiddenIfGroupValue<T>(
  predicate: (value: T) => boolean,
  partial?: readonly string[],
): (control: AbstractControl) => Observable<boolean> {
  return (control) =>
    controlValueObservable(control.parent as AbstractControl<T>, { partial }).pipe(map(predicate));
}
