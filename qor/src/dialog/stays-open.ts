import type { MatDialogRef } from '@angular/material/dialog';
import { MonoTypeOperatorFunction, defer, finalize, tap, timeout } from 'rxjs';

/** A server that never answers must not lock the customer in: after this time the call has failed. */
const LONGEST_WAIT = 60_000;

/**
 * For the call with which a dialog sends something: `save().pipe(staysOpen(dialogRef))`. Until the answer nothing
 * closes the dialog: no button of its own, no Escape, no tap beside it and no step back. Whatever ends the call, a
 * failure too, sets it free.
 */
export function staysOpen<T>(dialog: MatDialogRef<unknown> | undefined): MonoTypeOperatorFunction<T> {
  return (call) =>
    defer(() => {
      const release = dialog ? holdOpen(dialog) : () => {};
      // Before the caller hears of the answer: that may be when it closes the dialog.
      return call.pipe(
        timeout({ first: LONGEST_WAIT }),
        tap({ next: release, error: release }),
        finalize(release),
      );
    });
}

function holdOpen(dialog: MatDialogRef<unknown>): () => void {
  let isHeld = true;
  let isAway = false;

  // All of the kit's ways to close a dialog end here.
  const close = dialog.close.bind(dialog);
  dialog.close = (result) => {
    if (!isHeld) {
      close(result);
    }
  };

  // A step back is taken again the other way, before router and dialogs hear of it.
  const stay = (event: PopStateEvent) => {
    event.stopImmediatePropagation();
    isAway = !isAway;
    if (isAway) {
      history.forward();
    } else {
      stopWhenFree();
    }
  };
  const stopWhenFree = () => {
    if (!isHeld && !isAway) {
      window.removeEventListener('popstate', stay, { capture: true });
    }
  };
  window.addEventListener('popstate', stay, { capture: true });

  return () => {
    isHeld = false;
    stopWhenFree();
  };
}
