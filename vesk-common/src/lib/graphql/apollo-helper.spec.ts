import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, map, switchMap } from 'rxjs';
import { appConfigFactory } from '@vesk-common/app.config';
import { isUnreachable } from '@vesk-common/http/http-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { provideServerCalls } from '@vesk-common/http/server-calls';
import { GraphQLOptions } from './apollo-helper';
import { HttpService } from '../http/http.service';

interface Bills {
  fatture: { due: string | Date }[];
}

const QUERY = '{ fatture { due } }';
const REPLY = { data: { fatture: [{ due: '2026-03-05T00:00:00' }] } };

describe('GraphQL queries', () => {
  let client: HttpService;
  let server: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideServerCalls(),
        provideHttpClientTesting(),
        { provide: APP_CONFIG, useFactory: appConfigFactory },
      ],
    });
    client = TestBed.inject(HttpService);
    server = TestBed.inject(HttpTestingController);
  });

  const nextRequest = () =>
    vi.waitFor(() => server.expectOne({ method: 'POST', url: `${client.endpoint}graphql/batch` }));

  const bills = (options?: GraphQLOptions) =>
    firstValueFrom(client.query(QUERY, null, (data: Bills) => data.fatture, options));

  it('are sent one by one, and only the mapped result has dates', async () => {
    const seen: unknown[] = [];
    const result = firstValueFrom(
      client.query(QUERY, null, (data: Bills) => {
        seen.push(data.fatture[0].due);
        return data.fatture[0];
      }),
    );
    const request = await nextRequest();
    expect(request.request.body).toMatchObject([{ query: expect.stringContaining('fatture') }]);
    request.flush([REPLY]);
    expect(await result).toMatchObject({ due: new Date(2026, 2, 5) });
    expect(seen).toEqual(['2026-03-05T00:00:00']);
  });

  it('are answered from the cache, unless the caller wants fresh data or something was written since', async () => {
    const first = bills();
    (await nextRequest()).flush([REPLY]);
    expect(await bills()).toEqual(await first);

    for (const options of [{ fetchPolicy: 'network-only' }, { fetchPolicy: 'no-cache' }] as const) {
      const fresh = bills(options);
      (await nextRequest()).flush([{ data: { fatture: [] } }]);
      expect(await fresh).toEqual([]);
    }

    const outdated = bills({ fetchPolicy: 'network-only' });
    const late = await nextRequest();
    client.apollo.forget();
    const anew = bills();
    (await nextRequest()).flush([REPLY]);
    expect(await anew).toHaveLength(1);

    late.flush([{ data: { fatture: [] } }]);
    await outdated;
    const last = bills();
    (await nextRequest()).flush([REPLY]);
    expect(await last).toHaveLength(1);
  });

  it('are sent again if the same query starts as soon as the first one is answered', async () => {
    const options = { fetchPolicy: 'network-only' } as const;
    const ask = () => client.query(QUERY, null, (data: Bills) => data.fatture.length, options);
    const counts = firstValueFrom(
      ask().pipe(switchMap((first) => ask().pipe(map((second) => [first, second])))),
    );
    (await nextRequest()).flush([REPLY]);
    (await nextRequest()).flush([{ data: { fatture: [] } }]);
    expect(await counts).toEqual([1, 0]);
  });

  it('cache their answers unchanged, and return copies', async () => {
    const seen: unknown[] = [];
    const ask = () =>
      firstValueFrom(
        client.query(QUERY, null, (data: Bills) => {
          seen.push(data);
          return data.fatture;
        }),
      );
    const first = ask();
    (await nextRequest()).flush([REPLY]);
    (await first)[0].due = 'changed by who asked';
    expect(await ask()).toEqual([{ due: new Date(2026, 2, 5) }]);
    expect(seen.map((data) => data === REPLY.data)).toEqual([true, true]);
  });

  it('are sent again when their answers are old', async () => {
    const first = bills();
    (await nextRequest()).flush([REPLY]);
    await first;

    const later = Date.now() + 11 * 60_000;
    const clock = vi.spyOn(Date, 'now').mockReturnValue(later);
    const anew = bills();
    (await nextRequest()).flush([{ data: { fatture: [] } }]);
    expect(await anew).toEqual([]);
    clock.mockRestore();
  });

  it('give the whole result without a mapping function', async () => {
    const result = firstValueFrom(client.query<Bills>(QUERY, null, { fetchPolicy: 'no-cache' }));
    (await nextRequest()).flush([REPLY]);
    expect((await result).data?.fatture).toHaveLength(1);
  });

  it('fail with the errors of the server, and when it does not answer', async () => {
    const map = vi.fn();
    const refused = firstValueFrom(client.query(QUERY, null, map)).catch(String);
    (await nextRequest()).flush([{ data: null, errors: [{ message: 'No such field' }] }]);
    expect(await refused).toContain('No such field');

    const lost = firstValueFrom(client.query(QUERY, null, map)).catch(isUnreachable);
    (await nextRequest()).error(new ProgressEvent('error'));
    expect(await lost).toBe(true);
    expect(map).not.toHaveBeenCalled();
  });

  it('share one call with equal ones, which the last subscriber cancels', async () => {
    const answers = vi.fn();
    const [first, second] = [1, 2].map(() => client.query(QUERY, null).subscribe(answers));
    const request = await nextRequest();
    first.unsubscribe();
    expect(request.cancelled).toBe(false);
    second.unsubscribe();
    expect(request.cancelled).toBe(true);

    // The cancelled call has left no answer in the cache.
    const anew = bills();
    (await nextRequest()).flush([REPLY]);
    expect(await anew).toHaveLength(1);
    expect(answers).not.toHaveBeenCalled();
  });
});
