import type { MatDialogRef } from '@angular/material/dialog';
import { MonoTypeOperatorFunction, defer, finalize, tap } from 'rxjs';
import { holdPage } from './held-location';

/**
 * For the call with which a dialog sends something: `save().pipe(staysOpen(dialogRef))`. Until the answer nothing
 * closes the dialog: no button of its own, no Escape, no tap beside it and no step back. Whatever ends the call, a
 * failure too, sets it free. A page that sends has no dialog: it only holds the step back.
 */
export function staysOpen<T>(dialog?: MatDialogRef<unknown> | null): MonoTypeOperatorFunction<T> {
  return (call) =>
    defer(() => {
      const release = holdOpen(dialog);
      // Before the caller hears of the answer: that may be when it closes the dialog.
      return call.pipe(tap({ next: release, error: release }), finalize(release));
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
