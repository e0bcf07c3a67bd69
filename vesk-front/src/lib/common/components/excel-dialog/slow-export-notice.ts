import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog, MatDialogRef } from '@angular/material/dialog';
import { Observable, defer, finalize, timer } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { openExportDialog } from './open-export-dialog';

const NOTICE_AFTER_MS = 7000;

/** Opens a dialog if an export takes long, and closes it when the export has ended. */
export function injectSlowExportNotice(): <T>(ended: Observable<T>) => Observable<T> {
  const dialog = inject(MatDialog);
  const destroyRef = inject(DestroyRef);
  return (ended) =>
    defer(() => {
      let notice: MatDialogRef<unknown> | undefined;
      const waiting = timer(NOTICE_AFTER_MS)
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

/** Runs each export once at a time. If the customer starts it again meanwhile, a notice says that it is running. */
export function injectExports(): <T>(busy: BusyItems<T>, item: T, start: () => Observable<unknown>) => void {
  const tellSlowExport = injectSlowExportNotice();
  const notices = inject(QorFlagMessage);
  return (busy, item, start) => {
    if (busy.has(item)) {
      notices.success('Esportazione in corso …');
    }
    busy.run(item, () => start().pipe(tellSlowExport)).subscribe();
  };
}
