import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog, MatDialogRef } from '@angular/material/dialog';
import { Observable, defer, finalize, timer } from 'rxjs';
import { openExportDialog } from './open-export-dialog';

const PATIENCE = 7000;

/** Tells of an export that takes its time, until it has ended. */
export function injectSlowExportNotice(): <T>(ended: Observable<T>) => Observable<T> {
  const dialog = inject(MatDialog);
  const destroyRef = inject(DestroyRef);
  return (ended) =>
    defer(() => {
      let notice: MatDialogRef<unknown> | undefined;
      const waiting = timer(PATIENCE)
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => (notice = openExportDialog(dialog)));
      return ended.pipe(
        finalize(() => {
          waiting.unsubscribe();
          notice?.close();
        }),
      );
    });
}
