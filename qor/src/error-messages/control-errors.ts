import { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, ValidationErrors } from '@angular/forms';
import { map, of, startWith, switchMap } from 'rxjs';

/** The current errors of the current control. */
export function controlErrors(field: Signal<AbstractControl | null>): Signal<ValidationErrors | null> {
  const errors = toObservable(field).pipe(
    switchMap(
      (control) =>
        control?.events.pipe(
          startWith(null),
          map(() => control.errors),
        ) ?? of(null),
    ),
  );
  return toSignal(errors, { initialValue: null });
}
