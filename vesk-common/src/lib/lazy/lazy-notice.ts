import { Type, inject } from '@angular/core';
import type { MatDialogConfig, MatDialogRef } from '@angular/material/dialog';
import { defer, firstValueFrom } from 'rxjs';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { keepAsking } from '@vesk-common/http/keep-asking';
import { LazyDialog } from './lazy-dialog.service';

/** Not every browser tells when that is. */
const whenIdle = window.requestIdleCallback ?? ((work: () => void) => setTimeout(work, 1000));

const whenThere = <T>(load: () => Promise<T>) => firstValueFrom(keepAsking(defer(load)));

/**
 * For what runs from the start on: code that tells how something ended. That may be that the connection is lost, so it is
 * fetched before, when the page has nothing else to do. Where that came too late, it is there as soon as it can be.
 */
export function loadAhead<T>(load: () => Promise<T>): () => Promise<T> {
  whenIdle(() => load().catch(() => {}));
  return () => whenThere(load);
}

/** The same for a dialog. */
export function lazyNotice<T>(
  load: () => Promise<Type<T>>,
): (data?: unknown, config?: MatDialogConfig) => Promise<MatDialogRef<T>> {
  const dialog = inject(LazyDialog);
  loadAhead(() => Promise.all([load(), import('@angular/material/dialog')]));
  return (data, config) => whenThere(() => dialog.open(load, { ...NOTICE_DIALOG, data, ...config }));
}
