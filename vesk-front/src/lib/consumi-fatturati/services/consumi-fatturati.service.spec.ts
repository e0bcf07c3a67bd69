/*
 * Runs the service against a mock HTTP server and a fake clock, so that polling over minutes takes
 * no real time. Each test starts a job, answers its start request with a token, then moves the
 * clock and answers the status questions one by one. What the streams emit is recorded in arrays,
 * and the download service is replaced by a mock that reports delivery at once. Dispatched
 * download failures are collected as booleans that tell whether the server had left the call
 * unanswered.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ScannedActionsSubject, StoreModule } from '@ngrx/store';
import { Observable, Subject } from 'rxjs';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { ofAction } from '@dalo/store/store-class';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { FileDownloadFailed } from '@vesk-common/downloads/download-file.actions';
import { isUnanswered } from '@vesk-common/http/http-utils';
import { DownloadEnd } from '@vesk-common/downloads/download-file-base.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { ConsumiFatturatiService } from './consumi-fatturati.service';

const REQUEST = { from: '2024-01-01', to: '2024-03-01', idSede: ['12'], idAnagrafica: [5], massive: false };
const PERIOD = 4000;
const refused = { status: 403, statusText: 'Forbidden' };

describe('jobs for billed consumption', () => {
  let server: HttpTestingController;
  let service: ConsumiFatturatiService;
  let failures: boolean[];
  const download = vi.fn<(url: string, ended: Subject<DownloadEnd>) => Observable<unknown>>();

  // Subscribes at once and returns the live array, which keeps growing after the call. An error is
  // recorded as 'failed' and a completion as 'end', so one comparison checks values, order and
  // outcome.
  const collect = (source: Observable<unknown>) => {
    const seen: unknown[] = [];
    source.subscribe({
      next: (value) => seen.push(value),
      error: () => seen.push('failed'),
      complete: () => seen.push('end'),
    });
    return seen;
  };
  // `expectOne` throws unless exactly one open request matches, so each answer also checks that no
  // question was sent twice.
  const answer = (path: string, reply: object) =>
    server.expectOne(({ url }) => url.endsWith(path)).flush(reply);

  beforeEach(() => {
    // The clock is faked before a job creates its timers, otherwise advancing it would not move
    // them.
    vi.useFakeTimers();
    failures = [];
    // Delivery is reported through `ended`, while the returned subject stays silent. The outcome
    // seen by the tests therefore comes from `completed$` and not from the end of the job's own
    // stream.
    download.mockReset().mockImplementation((_, ended) => {
      ended.next('delivered');
      ended.complete();
      return new Subject();
    });
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [...provideMockServer(), { provide: DownloadFileService, useValue: { download } }],
    });
    server = TestBed.inject(HttpTestingController);
    service = TestBed.inject(ConsumiFatturatiService);
    TestBed.inject(ScannedActionsSubject)
      .pipe(ofAction(FileDownloadFailed))
      .subscribe(({ error }) => failures.push(isUnanswered(error)));
  });

  afterEach(() => vi.useRealTimers());

  it('are asked for their progress until the data are there', () => {
    const { data$, progress$, phaseMessage$ } = service.loadConsumiFatturatiData('ee', REQUEST);
    const [progress, phases] = [collect(progress$), collect(phaseMessage$)];
    // Following progress and phase sends nothing; the request goes out with the subscription to
    // `data$` below.
    server.expectNone(() => true);
    const data = collect(data$);
    answer('consumi-fatturati/ee/data', { access_token: 'job' });
    // The first question comes from a timer of 0 ms, which still needs a turn of the clock.
    vi.advanceTimersByTime(0);
    answer('consumi-fatturati/ee?token=job', { progress: 0 });
    vi.advanceTimersByTime(PERIOD);
    // This question stays open for a whole period. The next tick replaces it, which cancels the
    // request.
    const late = server.expectOne(({ url }) => url.endsWith('ee?token=job'));
    vi.advanceTimersByTime(PERIOD);
    expect(late.cancelled).toBe(true);
    answer('consumi-fatturati/ee?token=job', { progress: 35, data: null });
    vi.advanceTimersByTime(PERIOD);
    answer('consumi-fatturati/ee?token=job', { data: [] });
    // One more period would bring another question if polling went on after the data, and `verify`
    // would then find it open.
    vi.advanceTimersByTime(PERIOD);
    server.verify();
    expect(data).toEqual([[], 'end']);
    // The first 0 is the initial value and the second the server's answer. The last answer carries
    // no number, so nothing is added for it before the final 100.
    expect(progress).toEqual([0, 0, 35, 100]);
    // The phase is emitted again with each answer, so repeats are removed before comparing.
    expect([...new Set(phases)]).toEqual([
      'Controlli di sicurezza per accesso ai dati...',
      'Preparazione estrazione dati...',
      'Estrazione dati...',
      'Elaborazione dati...',
    ]);
  });

  it('fail if the server refuses them, or if they never end', () => {
    const refusedData = collect(service.loadConsumiFatturatiData('gas', REQUEST).data$);
    server.expectOne(({ url }) => url.endsWith('gas/data')).flush({}, refused);
    const endless = collect(service.loadConsumiFatturatiData('gas', REQUEST).data$);
    answer('gas/data', { access_token: 'job' });
    vi.advanceTimersByTime(501 * PERIOD);
    expect([refusedData, endless]).toEqual([['failed'], ['failed']]);
    vi.advanceTimersByTime(PERIOD);
    // Cancelled questions are still listed by the mock server, so only the open ones count as
    // polling that goes on.
    expect(server.match(({ url }) => url.includes('token')).filter(({ cancelled }) => !cancelled)).toEqual(
      [],
    );
  });

  it('make a spreadsheet without subscribers', () => {
    const { completed$ } = service.downloadExcel('gas', REQUEST);
    answer('consumi-fatturati/gas/excel', { access_token: 'job' });
    vi.advanceTimersByTime(0);
    // The text '1' does not count as ready, because the status is compared strictly with the
    // number. The next answer has the number 1 and ends the polling.
    answer('consumi-fatturati/excel/status?token=job', { status: '1' });
    vi.advanceTimersToNextTimer();
    answer('consumi-fatturati/excel/status?token=job', { status: 1 });
    expect(download.mock.lastCall?.[0]).toMatch(/consumi-fatturati\/gas\/excel\?token=job$/);
    // The subscription comes after the end and still gets 'delivered', since the outcome is
    // replayed.
    expect([collect(completed$), failures]).toEqual([['delivered', 'end'], []]);
  });

  it('tell the customer if the spreadsheet fails, and end', () => {
    const outcome = collect(service.downloadExcel('ee', REQUEST).completed$);
    server.expectOne(({ url }) => url.endsWith('ee/excel')).flush({}, refused);
    // The server did answer, with 403, so the failure is recorded as false.
    expect([outcome, failures]).toEqual([['failed', 'end'], [false]]);
  });

  const startLate = () => {
    // The start is answered only after 50 seconds. With the 59 seconds of the test this makes 109
    // without a failure, which shows that the minute for the first question is counted afresh.
    vi.advanceTimersByTime(50_000);
    answer('ee/excel', { access_token: 'job' });
    vi.advanceTimersByTime(0);
  };

  it.each<[string, () => void]>([
    ['start', () => {}],
    ['first question', startLate],
  ])('end without an answer for a minute to the %s', (_, play) => {
    const outcome = collect(service.downloadExcel('ee', REQUEST).completed$);
    play();
    vi.advanceTimersByTime(59_000);
    expect(outcome).toEqual([]);
    vi.advanceTimersByTime(1000);
    expect([outcome, failures]).toEqual([['failed', 'end'], [true]]);
  });

  it('end if the server makes no progress', () => {
    const data = collect(service.loadConsumiFatturatiData('gas', REQUEST).data$);
    answer('gas/data', { access_token: 'job' });
    // Before each of the 501 answers the job must still be alive. The last one uses up the limit
    // without data, and the job fails.
    for (let replies = 0; replies < 501; replies++) {
      expect(data).toEqual([]);
      vi.advanceTimersToNextTimer();
      answer('gas?token=job', { progress: 35 });
    }
    expect(data).toEqual(['failed']);
  });
});
