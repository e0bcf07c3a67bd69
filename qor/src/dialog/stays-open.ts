import type { MatDialogRef } from '@angular/material/dialog';
import {
  EMPTY,
  MonoTypeOperatorFunction,
  NEVER,
  Observable,
  defer,
  finalize,
  raceWith,
  startWith,
  switchMap,
  tap,
  timeout,
} from 'rxjs';
import { holdPage } from './held-location';

/** A server that never answers must not lock the customer in: after this time the call has failed. */
export const LONGEST_WAIT = 60_000;

/** Fails when there is no answer for too long. With each sign of progress that time begins anew. */
export function endsInSilence<T>(
  progress: Observable<unknown> = EMPTY,
  longestWait = LONGEST_WAIT,
): MonoTypeOperatorFunction<T> {
  return raceWith(
    progress.pipe(
      startWith(null),
      switchMap(() => NEVER.pipe(timeout(longestWait))),
    ),
  );
}

/**
 * For the call with which a dialog sends something: `save().pipe(staysOpen(dialogRef))`. Until the answer nothing
 * closes the dialog: no button of its own, no Escape, no tap beside it and no step back. Whatever ends the call, a
 * failure too, sets it free. A page that sends has no dialog: it only holds the step back.
 */
export function staysOpen<T>(
  dialog?: MatDialogRef<unknown> | null,
  longestWait = LONGEST_WAIT,
  progress?: Observable<unknown>,
): MonoTypeOperatorFunction<T> {
  return (call) =>
    defer(() => {
      const release = holdOpen(dialog);
      // Before the caller hears of the answer: that may be when it closes the dialog.
      return call.pipe(
        endsInSilence(progress, longestWait),
        tap({ next: release, error: release }),
        finalize(release),
      );
    });
}

function holdOpen(dialog?: MatDialogRef<unknown> | null): () => void {
  const releasePage = holdPage();
  let isHeld = true;
  if (dialog) {
    // All of the kit's ways to close a dialog end here.
    const close = dialog.close.bind(dialog);
    dialog.close = (result) => {
      if (!isHeld) {
        close(result);
      }
    };
  }
  return () => {
    if (isHeld) {
      isHeld = false;
      releasePage();
    }
  };
}
