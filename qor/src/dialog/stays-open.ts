import type { MatDialogRef } from '@angular/material/dialog';
import { MonoTypeOperatorFunction, defer, finalize, tap } from 'rxjs';
import { blockStepsBack } from './dialog-location';

/**
 * For the call with which a dialog sends something: `save().pipe(staysOpen(dialogRef))`. Until it answers or fails, the
 * dialog can't be closed: not by its buttons, by Escape, by a tap beside it or by a step back. Without a dialog it only
 * blocks steps back.
 */
export function staysOpen<T>(dialog?: MatDialogRef<unknown> | null): MonoTypeOperatorFunction<T> {
  return (call) =>
    defer(() => {
      const release = holdOpen(dialog);
      // Released before the caller gets the answer, because the caller may then close the dialog.
      return call.pipe(tap({ next: release, error: release }), finalize(release));
    });
}

function holdOpen(dialog?: MatDialogRef<unknown> | null): () => void {
  const releasePage = blockStepsBack();
  let isHeld = true;
  if (dialog) {
    // Buttons, Escape and taps beside the dialog all call `close`.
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
