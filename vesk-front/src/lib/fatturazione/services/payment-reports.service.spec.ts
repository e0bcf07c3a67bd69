/*
 * Tests that a report on a payment is repeated until the server has taken it in, across restarts
 * of the app and only for the customer who made it. `startAs` plays a start of the app with a
 * given user, `answer` sets what the server replies from then on, and `reachable` signals that it
 * can be reached again. The reports themselves pass from one start to the next through
 * `localStorage`.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { Subject, of, throwError } from 'rxjs';
import { clearLocalStorage } from '@vesk-common/storage/storage-utils';
import { FK_JwtFeature } from '@vesk-common/utils/store-keys';
import { FattureService } from './fatture.service';
import { PaymentReportsService } from './payment-reports.service';

describe('what the server is told of payments', () => {
  let reachable: Subject<void>;
  const saveCheckoutClientResult = vi.fn();
  const tellChange = vi.fn();
  const answer = (status: number) =>
    saveCheckoutClientResult.mockReturnValue(
      status === 200 ? of({}) : throwError(() => new HttpErrorResponse({ status })),
    );

  const startAs = (userId: string) => {
    // A new subject for each start, so that services of earlier starts no longer hear the signal
    // and cannot add calls.
    reachable = new Subject();
    TestBed.resetTestingModule().configureTestingModule({
      imports: [StoreModule.forRoot({ [FK_JwtFeature]: () => ({ userId }) })],
      providers: [
        {
          provide: FattureService,
          useValue: { saveCheckoutClientResult, tellChange, reachable$: reachable },
        },
      ],
    });
    return TestBed.inject(PaymentReportsService);
  };

  beforeEach(() => {
    localStorage.clear();
    vi.clearAllMocks();
  });

  it.each([
    [200, 1],
    [400, 1],
    [0, 3],
    [401, 3],
    [500, 3],
  ])('is sent until it has heard it: an answer with status %i', (status, calls) => {
    answer(status);
    const done = vi.fn();
    startAs('7').send('T1', true, '?codTrans=T1').subscribe(done);
    // The caller gets its one value after the first try, even if that failed.
    expect(done).toHaveBeenCalledOnce();
    reachable.next();
    // With status 500, the first try and the first signal fail, the second signal succeeds and the
    // third finds nothing to send: three calls. A 400 counts as heard, so one call is enough.
    answer(200);
    reachable.next();
    reachable.next();
    expect(saveCheckoutClientResult.mock.calls).toEqual(Array(calls).fill(['T1', true, '?codTrans=T1']));
    expect(tellChange).toHaveBeenCalledTimes(calls > 1 ? 1 : 0);
  });

  it('waits for the next start of the app, and for the same customer', () => {
    answer(0);
    startAs('7').send('T1', false).subscribe();
    clearLocalStorage();
    answer(200);
    startAs('8');
    // The report belongs to customer 7, so it is skipped for customer 8 but stays stored.
    reachable.next();
    expect(saveCheckoutClientResult).toHaveBeenCalledOnce();

    startAs('7');
    reachable.next();
    // The report was delivered and removed in the start before, so this one must not send it
    // again.
    startAs('7');
    reachable.next();
    expect(saveCheckoutClientResult).toHaveBeenCalledTimes(2);
  });
});
