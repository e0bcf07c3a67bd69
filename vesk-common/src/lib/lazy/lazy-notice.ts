import { Type, inject } from '@angular/core';
import type { MatDialogConfig, MatDialogRef } from '@angular/material/dialog';
import { defer, firstValueFrom } from 'rxjs';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { keepAsking } from '@vesk-common/http/keep-asking';
import { LazyDialog } from './lazy-dialog.service';

/** Not every browser tells when that is. */
const whenIdle = window.requestIdleCallback ?? ((work: () => void) => setTimeout(work, 1000));

/**
 * For what runs from the start on: a dialog that tells how something ended. That may be that the connection is lost, so
 * it is fetched before, when the page has nothing else to do. Where that came too late, it opens as soon as it can.
 */
export function lazyNotice<T>(
  load: () => Promise<Type<T>>,
): (data?: unknown, config?: MatDialogConfig) => Promise<MatDialogRef<T>> {
  const dialog = inject(LazyDialog);
  whenIdle(() => Promise.all([load(), import('@angular/material/dialog')]).catch(() => {}));
  return (data, config) =>
    firstValueFrom(keepAsking(defer(() => dialog.open(load, { ...NOTICE_DIALOG, data, ...config }))));
}
