import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { injectSlowExportNotice } from './slow-export-notice';

it('tells of each export that takes longer than 7 seconds, until it ends', () => {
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
