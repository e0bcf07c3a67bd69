/*
 * Tests that an invoice stays locked after a successful payment until the server shows a new state
 * for it. The invoice is remembered in `localStorage` by `leaveFor`, picked up by `end`, and then
 * polled under fake timers.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, Subject, defer, of, throwError } from 'rxjs';
import { FattureService } from './fatture.service';
import { PaymentSettlementsService } from './payment-settlements.service';

const BILL = { idfattura: 5, statoPagamento: 'Non pagata' };

describe('an invoice that the gateway calls paid', () => {
  const getDettaglio = vi.fn();
  const tellChange = vi.fn();
  const reachable$ = new Subject<void>();
  /** Each start of the app has a service of its own. */
  const start = () => {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        {
          provide: FattureService,
          useValue: { getDettaglio: () => defer(getDettaglio), tellChange, reachable$ },
        },
      ],
    });
    return TestBed.inject(PaymentSettlementsService);
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.clearAllMocks();
    localStorage.clear();
  });
  afterEach(() => vi.useRealTimers());

  it('can’t be paid again until the server has settled it', () => {
    start().leaveFor(BILL);
    const service = start();
    getDettaglio.mockReturnValueOnce(throwError(() => new Error('offline'))).mockReturnValue(of(BILL));
    service.end(true);
    expect([service.isWaiting(5), service.isWaiting(6)]).toEqual([true, false]);
    // Ends the wait after the failed first read. The reads that follow, at once and after 10, 20
    // and 30 seconds, still find the old state.
    reachable$.next();
    vi.advanceTimersByTime(30_000);
    expect([service.isWaiting(5), tellChange.mock.calls.length]).toEqual([true, 0]);

    getDettaglio.mockReturnValue(of({ ...BILL, statoPagamento: 'Pagata' }));
    vi.advanceTimersByTime(10_000);
    expect([service.isWaiting(5), tellChange.mock.calls.length]).toEqual([false, 1]);
  });

  it('is known by the payment that ended last', () => {
    getDettaglio.mockReturnValue(EMPTY);
    const service = start();
    service.leaveFor(BILL);
    // Uses up the remembered invoice, so the `end(true)` after it has nothing to follow.
    service.end(false);
    service.end(true);
    expect(getDettaglio).not.toHaveBeenCalled();
  });
});
