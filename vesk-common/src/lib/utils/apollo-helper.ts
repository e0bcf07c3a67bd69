import type {
  ApolloClient,
  Cache,
  DocumentNode,
  ErrorLike,
  FetchPolicy,
  OperationVariables,
} from '@apollo/client';
import { HttpClient, HttpContext, HttpContextToken } from '@angular/common/http';
import { NEVER, Observable, Subject, from, map, share, switchMap, takeUntil, tap } from 'rxjs';
import { inCallContext } from '@qor/http/call-context';

export interface GraphQLResult<D = unknown> {
  data?: D;
  error?: ErrorLike;
}

/** Picks the value of a query's stream from its answer. */
export type MapFn<D, R> = (data: D, errors?: ErrorLike, result?: GraphQLResult<D>) => R;

export interface GraphQLOptions {
  /** Without one, a query equal to an earlier one may be answered from the cache. */
  fetchPolicy?: Extract<FetchPolicy, 'no-cache' | 'network-only' | 'cache-first'>;
  /** As for the HTTP clients. */
  context?: HttpContext;
}

/** Set where somebody asks again: an answer that is known already would not help. */
export const FROM_SERVER = new HttpContextToken(() => false);

/** A phone keeps the app running for days: after ten minutes the answers are asked for anew. */
const MAX_AGE = 10 * 60_000;

/**
 * One GraphQL client, bound to the server's batch endpoint and sending through one of the HTTP clients.
 * The GraphQL library is loaded with the first query: the sign-in needs none of it.
 */
export class ApolloHelper {
  private client?: Promise<ApolloClient>;
  private answersSince = Date.now();
  private readonly running = new Map<string, Observable<unknown>>();

  constructor(
    private readonly name: string,
    private readonly endpoint: string,
    private readonly httpClient: HttpClient,
  ) {}

  getResponse<D, R = GraphQLResult<D>>(
    type: 'query' | 'mutation',
    document: string,
    variables: OperationVariables | null,
    mapFn?: MapFn<D, R>,
    options?: GraphQLOptions,
  ): Observable<R> {
    return this.sendRequest<D>(type, document, variables, options).pipe(
      map((result) => (mapFn ? mapFn(result.data as D, result.error, result) : (result as R))),
    );
  }

  /** A query ends with the last of those who wait for its answer: equal ones that run side by side share it. */
  sendRequest<D>(
    type: 'query' | 'mutation',
    document: string,
    variables: OperationVariables | null,
    { context, fetchPolicy }: GraphQLOptions = {},
  ): Observable<GraphQLResult<D>> {
    const call = { variables: variables ?? undefined };
    return inCallContext((callContext) => {
      const httpContext = context ?? callContext;
      const policy = fetchPolicy ?? (httpContext?.get(FROM_SERVER) ? 'network-only' : 'cache-first');
      return type === 'query'
        ? this.shareRunning(JSON.stringify([document, variables, policy]), (abandoned) =>
            this.send(document, (client, query) =>
              client.query<D>({
                ...call,
                query,
                fetchPolicy: policy,
                context: { httpContext, abandoned },
              }),
            ),
          )
        : this.send(document, (client, mutation) =>
            client.mutate<D>({ ...call, mutation, context: { httpContext } }),
          );
    });
  }

  /** Drops the cached answers of these top-level fields, after a write that made them stale. */
  async forget(...fields: string[]): Promise<void> {
    this.running.clear();
    const client = await this.client;
    fields.forEach((fieldName) => client?.cache.evict({ id: 'ROOT_QUERY', fieldName }));
  }

  private send<T>(
    document: string,
    call: (client: ApolloClient, parsed: DocumentNode) => Promise<T>,
  ): Observable<T> {
    return from(Promise.all([this.getClient(), import('@apollo/client')])).pipe(
      switchMap(([client, { gql }]) => {
        this.dropOldAnswers(client);
        return call(client, gql(document));
      }),
    );
  }

  private shareRunning<T>(key: string, ask: (abandoned: Observable<void>) => Observable<T>): Observable<T> {
    const running = this.running.get(key) as Observable<T> | undefined;
    if (running) {
      return running;
    }
    const abandoned = new Subject<void>();
    const end = () => this.running.delete(key);
    const answer = ask(abandoned).pipe(
      tap({
        next: end,
        error: end,
        unsubscribe: () => {
          end();
          abandoned.next();
        },
      }),
      share(),
    );
    this.running.set(key, answer);
    return answer;
  }

  private dropOldAnswers({ cache }: ApolloClient): void {
    if (Date.now() - this.answersSince > MAX_AGE) {
      void cache.reset();
      this.answersSince = Date.now();
    }
  }

  private getClient(): Promise<ApolloClient> {
    return (this.client ??= this.createClient().catch((failure) => {
      this.client = undefined;
      throw failure;
    }));
  }

  private async createClient(): Promise<ApolloClient> {
    const [{ ApolloClient, ApolloLink, InMemoryCache }, { HttpBatchLink }] = await Promise.all([
      import('@apollo/client'),
      import('apollo-angular/http'),
    ]);
    /** An answer stays as the server gave it: its rows replace what was known and are never merged. */
    class AnswerCache extends InMemoryCache {
      override write(options: Cache.WriteOptions) {
        return super.write({ ...options, overwrite: true });
      }
    }
    /** The library gives promises, which can't be left: its request ends here, without a result. */
    const untilAbandoned = new ApolloLink((operation, forward) =>
      forward(operation).pipe(takeUntil(operation.getContext()['abandoned'] ?? NEVER)),
    );
    const http = new HttpBatchLink(this.httpClient).create({
      uri: `${this.endpoint}graphql/batch`,
      batchInterval: 1,
      batchMax: 1,
    });
    return new ApolloClient({
      clientAwareness: { name: this.name },
      link: untilAbandoned.concat(http),
      queryDeduplication: false,
      cache: new AnswerCache({ dataIdFromObject: () => undefined }),
    });
  }
}
