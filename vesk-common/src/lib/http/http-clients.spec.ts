/*
 * Sends requests through the three HTTP clients to a mock server and checks what reaches it and
 * what comes back to the caller: headers, parameters, dates, failures and timeouts. Each test
 * calls setUp before it injects a client, because the environment and the tokens are put in place
 * there. The mock server answers only when a test flushes a request, so a test decides when a call
 * succeeds, fails or stays silent.
 */
import { HttpClient, HttpEventType, HttpHeaders, HttpParams } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store, StoreModule } from '@ngrx/store';
import { JwtApplyToken, JwtToken } from '@dalo/jwt/jwt.actions';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { ZelkAuthHttpService } from '@vesk-common/http/zelk-http-service';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { AuthHttpService } from './auth-http.service';
import { EnvironmentService } from './environment.service';
import { HttpService } from './http.service';
import { isUnreachable } from './http-utils';

describe('the three clients', () => {
  const URL = 'https://server/api/anything';
  const warning = vi.fn();

  // The key stands in for the one that the real service reads from the window. The stage token
  // lies in the store under adesione, apart from the access token, which is dispatched below; the
  // tests tell the two authorizations apart by these values.
  const setUp = ({ key, stageToken }: { key: string | null; stageToken?: string }) => {
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({ adesione: () => ({ extraModel: { Token: stageToken } }) }),
        JwtModule.forRoot(),
      ],
      providers: [
        ...provideMockServer(),
        { provide: EnvironmentService, useValue: { environment: { key } } },
        { provide: QorFlagMessage, useValue: { warning } },
      ],
    });
    TestBed.inject(Store).dispatch(new JwtApplyToken(new JwtToken('access', 'refresh')));
    return TestBed.inject(HttpTestingController);
  };

  // The expected lists below follow this order.
  const CLIENTS = [HttpService, AuthHttpService, ZelkAuthHttpService];
  // Nothing is sent before the subscription. expectOne also takes the request off the server's
  // open list, so the next client can use the same address.
  const sentBy = (server: HttpTestingController, client: (typeof CLIENTS)[number]): HttpHeaders => {
    TestBed.inject(client).get(URL).subscribe();
    return server.expectOne(URL).request.headers;
  };

  it('each send the environment and their own authorization', () => {
    const server = setUp({ key: 'collaudo', stageToken: 'stage' });
    const headers = CLIENTS.map((client) => sentBy(server, client));
    expect(headers.map((one) => one.get('x-env'))).toEqual(['collaudo', 'collaudo', 'collaudo']);
    expect(headers.map((one) => one.get('Authorization'))).toEqual([null, 'Bearer access', 'Retailer stage']);
  });

  it('take no reply from the cache of the browser that may be somebody else’s', () => {
    const server = setUp({ key: null });
    const caching = CLIENTS.map((client) => sentBy(server, client).get('Cache-Control'));
    expect(caching).toEqual([null, 'no-cache', null]);
    // The Authorization header decides, not the client: the same service that sent no
    // Cache-Control above sends it once the caller adds a token.
    TestBed.inject(HttpService)
      .get(URL, { headers: { Authorization: 'Bearer other' } })
      .subscribe();
    expect(server.expectOne(URL).request.headers.get('Cache-Control')).toBe('no-cache');
  });

  // An empty token counts as none; otherwise the header would go out with a scheme and nothing
  // behind it.
  it('send neither header without an environment and a token', () => {
    const server = setUp({ key: null, stageToken: '' });
    const headers = sentBy(server, ZelkAuthHttpService);
    expect([headers.has('x-env'), headers.has('Authorization')]).toEqual([false, false]);
  });

  it('send each subscription anew, with dates as texts and missing parameters left out', () => {
    const server = setUp({ key: null });
    const answers: unknown[] = [];
    const params = { dal: new Date(2026, 2, 5), al: null, note: 'a+b' };
    const reply = TestBed.inject(HttpService).get(URL, { params });
    reply.subscribe((answer) => answers.push(answer));
    reply.subscribe((answer) => answers.push(answer));

    // Two subscriptions make two requests, and their addresses carry parameters, so expectOne with
    // the bare URL would fail here.
    const requests = server.match(() => true);
    // Month 2 is March. The null parameter is missing, the date has no zone, and the plus sign is
    // encoded because servers commonly read a bare one as a space.
    expect(requests.map(({ request }) => request.urlWithParams)).toEqual(
      Array(2).fill(`${URL}?dal=2026-03-05T00:00:00&note=a%2Bb`),
    );
    requests.forEach((request) => request.flush({ data: '2026-03-05T00:00:00' }));
    expect(answers).toEqual(Array(2).fill({ data: new Date(2026, 2, 5) }));
  });

  it('pass every failure to the caller, and show a notice only for a fault of the enrollment server', () => {
    const server = setUp({ key: null });
    const failures: number[] = [];
    for (const client of CLIENTS) {
      for (const status of [400, 500]) {
        TestBed.inject(client)
          .get(URL)
          .subscribe({ error: (failure) => failures.push(failure.status) });
        server.expectOne(URL).flush({ errors: {} }, { status, statusText: 'Refused' });
      }
    }
    expect(failures).toEqual([400, 500, 400, 500, 400, 500]);
    // Six failures reach the callers, but only one of them shows the notice; a status of 400 never
    // does.
    expect(warning.mock.calls).toEqual([['Errore', 'generic-error', 'Si è verificato un errore inatteso.']]);
  });

  it('fail when the server refuses a change with the status of a success', () => {
    const server = setUp({ key: null });
    // These count as successes: no body, errors that are null or empty, and errors whose flags are
    // all false. One true flag makes a refusal, even beside data that reports success.
    const answers = [null, { data: 1, errors: null }, { data: 1, errors: {} }, { errors: { used: false } }];
    const refusal = { data: { userSaved: true }, errors: { invalidOtp: true } };
    for (const Client of CLIENTS) {
      const client = TestBed.inject(Client);
      // Each call is subscribed to five times, once per answer, and sends a new request each time.
      for (const call of [client.post(URL, {}), client.put(URL, {}), client.delete(URL)]) {
        const outcomes: unknown[] = [];
        for (const answer of [...answers, refusal]) {
          call.subscribe({
            next: (reply) => outcomes.push(reply),
            error: ({ status, error }) => outcomes.push([status, error]),
          });
          server.expectOne(URL).flush(answer);
        }
        // A refusal arrives as an error with status 400, though the server sent a success, and
        // keeps the whole body for the caller.
        expect(outcomes).toEqual([...answers, [400, refusal]]);
      }
      // Reading is exempt: the same body comes through a GET as a normal answer.
      const read = vi.fn();
      client.get(URL).subscribe(read);
      server.expectOne(URL).flush(refusal);
      expect(read).toHaveBeenCalledWith(refusal);
    }
  });

  it('treat a minute without progress as a broken connection', () => {
    // Comes before the calls, so that their time limits run on the fake clock.
    vi.useFakeTimers();
    const server = setUp({ key: null });
    const failed = vi.fn();
    for (const client of CLIENTS) {
      TestBed.inject(client).post(URL, {}).subscribe({ error: failed });
    }
    const [silent, alive, patient] = server.match(URL);
    // One millisecond before the limit two requests report progress, one up and one down, and
    // their minute starts again. The next millisecond ends only the silent one; the others last
    // until another full minute has passed.
    vi.advanceTimersByTime(59_999);
    alive.event({ type: HttpEventType.UploadProgress, loaded: 1 });
    patient.event({ type: HttpEventType.DownloadProgress, loaded: 1 });
    vi.advanceTimersByTime(1);
    expect([silent, alive, patient].map(({ cancelled }) => cancelled)).toEqual([true, false, false]);
    vi.advanceTimersByTime(60_000);
    expect(failed.mock.calls.map(([failure]) => isUnreachable(failure) && failure.status)).toEqual([0, 0, 0]);
    vi.useRealTimers();
  });

  // Uses HttpClient directly, so the setting doesn't depend on any of the three clients. Without
  // it Angular emits no progress events, and a long upload would look silent.
  it('follow the progress of uploads, except for URL-encoded forms', () => {
    const server = setUp({ key: null });
    const bodies = [{}, new FormData(), new HttpParams()];
    bodies.forEach((body) => TestBed.inject(HttpClient).post(URL, body).subscribe());
    const requests = server.match(URL).map(({ request }) => request.reportProgress);
    expect(requests).toEqual([true, true, false]);
  });
});
