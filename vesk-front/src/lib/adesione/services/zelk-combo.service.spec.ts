/*
 * Tests that callers of the same address share one request, that a failed or unanswered request is
 * repeated for the next caller, and that a loaded list is replayed.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MINUTE } from '@vesk-common/http/server-calls';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { ZelkComboService } from './zelk-combo.service';

it('each list is loaded once, and again only after a failure or a timeout', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({ providers: provideMockServer() });
  const server = TestBed.inject(HttpTestingController);
  const lists = TestBed.inject(ZelkComboService);
  const got: unknown[] = [];
  const ask = () =>
    lists
      .get('https://server/a')
      .subscribe({ next: (list) => got.push(list), error: () => got.push('failure') });

  ask();
  ask();
  server.expectOne('https://server/a').flush(null, { status: 500, statusText: 'Fault' });
  ask();
  server.expectOne('https://server/a');
  // The second request gets no answer for a minute, which counts as the third failure below.
  vi.advanceTimersByTime(MINUTE);
  // Unsubscribing doesn't cancel the shared request, so its answer still reaches the next caller.
  ask().unsubscribe();
  server.expectOne('https://server/a').flush([1]);
  ask();
  expect(got).toEqual(['failure', 'failure', 'failure', [1]]);
  server.verify();
});
