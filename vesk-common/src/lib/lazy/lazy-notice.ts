import { Type, inject } from '@angular/core';
import type { MatDialogConfig, MatDialogRef } from '@angular/material/dialog';
import { defer, firstValueFrom } from 'rxjs';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { retryUntilLoaded } from '@vesk-common/http/retry-until-loaded';
import { LazyDialog } from './lazy-dialog.service';

/** Not every browser has `requestIdleCallback`. */
const whenIdle = window.requestIdleCallback ?? ((work: () => void) => setTimeout(work, 1000));

const loadUntilDone = <T>(load: () => Promise<T>) => firstValueFrom(retryUntilLoaded(defer(load)));

/**
 * Loads code before it is needed, while the browser is idle: messages that must also appear when the connection is lost,
 * and what would come late on a slow network. If the code isn't there yet, the returned function loads it, and tries
 * again until that succeeds.
 */
export function loadAhead<T>(load: () => Promise<T>): () => Promise<T> {
  whenIdle(() => load().catch(() => {}));
  return () => loadUntilDone(load);
}

/** The same for a dialog. */
export function lazyNotice<T>(
  load: () => Promise<Type<T>>,
): (data?: unknown, config?: MatDialogConfig) => Promise<MatDialogRef<T>> {
  const dialog = inject(LazyDialog);
  loadAhead(() => Promise.all([load(), import('@angular/material/dialog')]));
  return (data, config) => loadUntilDone(() => dialog.open(load, { ...NOTICE_DIALOG, data, ...config }));
}
