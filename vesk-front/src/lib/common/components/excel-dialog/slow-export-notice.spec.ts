/*
 * Checks when the dialog of a slow export comes and goes, and that an item is not exported twice
 * at the same time. Subjects stand for the exports, so that the tests decide when each one ends.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { injectExports, injectSlowExportNotice } from './slow-export-notice';

it('shows a dialog for each export that takes longer than 7 seconds, until it ends', () => {
  // Has to come before the exports start, or their 7 seconds would run on the real clock.
  vi.useFakeTimers();
  const tellSlowExport = TestBed.runInInjectionContext(injectSlowExportNotice);
  const notices = () => {
    vi.runOnlyPendingTimers();
    TestBed.tick();
    return document.querySelectorAll('zel-excel-dialog').length;
  };
  const [quick, slow, slower] = [1, 2, 3].map(() => new Subject<boolean>());
  [quick, slow, slower].forEach((ended) => ended.pipe(tellSlowExport).subscribe());
  vi.advanceTimersByTime(6999);
  // Ends 1 ms before its notice is due, which cancels the timer. The other two reach 7000 ms below
  // and get a dialog each.
  quick.complete();
  expect(document.querySelector('zel-excel-dialog')).toBeNull();
  vi.advanceTimersByTime(1);
  expect(notices()).toBe(2);
  slow.complete();
  expect(notices()).toBe(1);
  slower.complete();
  expect(notices()).toBe(0);
  vi.useRealTimers();
});

it('runs an export once at a time, and says so when the customer starts it again', () => {
  const exportOnce = TestBed.runInInjectionContext(injectExports);
  // This export does not end, so the item is still busy at the second request.
  const start = vi.fn(() => new Subject());
  const ask = () => {
    exportOnce(busy, 'Excel', start);
    return document.body.textContent?.includes('Esportazione in corso …');
  };
  const busy = new BusyItems<string>();
  expect([ask(), ask()]).toEqual([false, true]);
  expect(start).toHaveBeenCalledOnce();
});
