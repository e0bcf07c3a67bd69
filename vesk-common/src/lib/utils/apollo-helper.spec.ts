/*
 * Checks `HttpService` queries end to end against a played server: a query passes through the
 * lazily loaded GraphQL client, leaves as a POST to the batch endpoint, and is answered by hand
 * with `flush`. `bills` starts a query and `nextRequest` picks up its call, so a test starts the
 * query first, then answers, and awaits the result last. Awaiting earlier would hang, because
 * nobody would have replied. The tests cover the cache, sharing between equal queries, failures
 * and the HTTP context.
 */
import {
  HttpContext,
  HttpContextToken,
  provideHttpClient,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, switchMap } from 'rxjs';
import { withCallContext } from '@qor/http/call-context';
import { appConfigFactory } from '@vesk-common/app.config';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { FROM_SERVER, GraphQLOptions } from './apollo-helper';
import { HttpService } from './http.service';

interface Bills {
  bills: { due: string | Date }[];
}

const QUERY = '{ bills { due } }';
/**
 * The batch endpoint replies with a list, so the tests flush `[REPLY]`. The date has no offset and
 * therefore means local time.
 */
const REPLY = { data: { bills: [{ due: '2026-03-05T00:00:00' }] } };

describe('GraphQL queries', () => {
  let client: HttpService;
  let server: HttpTestingController;

  /** It loads with the first query, which is no part of the first test. */
  beforeAll(() => import('./graphql-client'), 30_000);

  // A new testing module gives each test its own service, so answers cached by one test don't
  // reach the next.
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptorsFromDi()),
        provideHttpClientTesting(),
        { provide: APP_CONFIG, useFactory: appConfigFactory },
      ],
    });
    client = TestBed.inject(HttpService);
    server = TestBed.inject(HttpTestingController);
  });

  // The call isn't there right after subscribing, since the client comes from a promise.
  // `expectOne` throws until exactly one call matches, and `waitFor` tries again until it does.
  const nextRequest = () =>
    vi.waitFor(() => server.expectOne({ method: 'POST', url: `${client.endpoint}graphql/batch` }));

  const bills = (options?: GraphQLOptions) =>
    firstValueFrom(client.query(QUERY, null, (data: Bills) => data.bills, options));

  it('travel one by one, and only their result has dates', async () => {
    const seen: unknown[] = [];
    const result = firstValueFrom(
      client.query(QUERY, null, (data: Bills) => {
        // Records what the mapping function is given: still the text of the reply. Dates are made
        // afterwards, in what the function returns.
        seen.push(data.bills[0].due);
        return data.bills[0];
      }),
    );
    const request = await nextRequest();
    expect(request.request.body).toMatchObject([{ query: expect.stringContaining('bills') }]);
    request.flush([REPLY]);
    // Months count from zero, so 2026, 2, 5 is the fifth of March, at local midnight like the text
    // in `REPLY`.
    expect(await result).toMatchObject({ due: new Date(2026, 2, 5) });
    expect(seen).toEqual(['2026-03-05T00:00:00']);
  });

  it('are answered from what is known, unless fresh data is asked for or a write made it stale', async () => {
    const first = bills();
    (await nextRequest()).flush([REPLY]);
    // Nothing is flushed here: a second call to the server would stay unanswered and the test
    // would time out.
    expect(await bills()).toEqual(await first);

    // Three ways to get past the cache: two fetch policies, and the context token, which stands
    // for `network-only` when no policy is given.
    for (const options of [
      { fetchPolicy: 'network-only' },
      { fetchPolicy: 'no-cache' },
      { context: new HttpContext().set(FROM_SERVER, true) },
    ] as const) {
      const fresh = bills(options);
      // The reply differs from the cached one, so an empty list proves that the answer came from
      // the server.
      (await nextRequest()).flush([{ data: { bills: [] } }]);
      expect(await fresh).toEqual([]);
    }

    // Takes the name of the top-level field, not the query. The same query must then go out again.
    await client.apollo.forget('bills');
    const anew = bills();
    (await nextRequest()).flush([REPLY]);
    expect(await anew).toHaveLength(1);
  });

  it('are asked anew when their answers are old', async () => {
    const first = bills();
    (await nextRequest()).flush([REPLY]);
    await first;

    const later = Date.now() + 11 * 60_000;
    // Moves `Date.now` eleven minutes ahead but leaves the timers real, because `nextRequest`
    // needs them to poll.
    const clock = vi.spyOn(Date, 'now').mockReturnValue(later);
    const anew = bills();
    (await nextRequest()).flush([{ data: { bills: [] } }]);
    expect(await anew).toEqual([]);
    clock.mockRestore();
  });

  it('give the whole result without a mapping function', async () => {
    // The options take the place of the mapping function here, and the result keeps its `data`
    // wrapper.
    const result = firstValueFrom(client.query<Bills>(QUERY, null, { fetchPolicy: 'no-cache' }));
    (await nextRequest()).flush([REPLY]);
    expect((await result).data?.bills).toHaveLength(1);
  });

  it('fail with the errors of the server, and when it does not answer', async () => {
    const map = vi.fn();
    // The handler is attached before the reply arrives, so the rejection is never unhandled.
    // `String` turns the error into text that can be searched.
    const refused = firstValueFrom(client.query(QUERY, null, map)).catch(String);
    (await nextRequest()).flush([{ data: null, errors: [{ message: 'No such field' }] }]);
    expect(await refused).toContain('No such field');

    const lost = firstValueFrom(client.query(QUERY, null, map)).catch(() => 'lost');
    // A broken connection, in contrast to the reply above, which arrives but carries errors.
    // Neither may reach `map`.
    (await nextRequest()).error(new ProgressEvent('error'));
    expect(await lost).toBe('lost');
    expect(map).not.toHaveBeenCalled();
  });

  it('are one while equal ones run, and end with the last of those who wait', async () => {
    const answers = vi.fn();
    const [first, second] = [1, 2].map(() => client.query(QUERY, null).subscribe(answers));
    // Two subscriptions, one call: `expectOne` would throw if there were two.
    const request = await nextRequest();
    // The first to leave must not take the answer from the second. Once the second leaves too,
    // nobody waits and the call is cancelled.
    first.unsubscribe();
    expect(request.cancelled).toBe(false);
    second.unsubscribe();
    expect(request.cancelled).toBe(true);

    // Nothing of it is known: the next one asks the server.
    const anew = bills();
    (await nextRequest()).flush([REPLY]);
    expect(await anew).toHaveLength(1);
    expect(answers).not.toHaveBeenCalled();
  });

  it('carry the context of what they are asked for, also when they follow from an answer', async () => {
    const token = new HttpContextToken(() => 'none');
    const chain = client.query(QUERY, null).pipe(switchMap(() => client.get('/next')));
    // The context is set around the whole chain, so `/next`, which is sent only after the answer
    // arrives, must carry it as well.
    withCallContext(new HttpContext().set(token, 'list'), chain).subscribe();
    const request = await nextRequest();
    // Sent while the chain is still waiting, but from outside it: the token must keep its default,
    // `none`.
    client.get('/other').subscribe();
    request.flush([REPLY]);
    const next = await vi.waitFor(() => server.expectOne('/next'));
    const contexts = [request, next, server.expectOne('/other')].map((call) =>
      call.request.context.get(token),
    );
    expect(contexts).toEqual(['list', 'list', 'none']);
  });
});
