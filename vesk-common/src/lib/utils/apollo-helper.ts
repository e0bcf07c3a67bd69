import type { ApolloClient, Cache, ErrorLike, FetchPolicy, OperationVariables } from '@apollo/client';
import { HttpClient, HttpContext } from '@angular/common/http';
import { Observable, from, map, switchMap } from 'rxjs';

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

/** A phone keeps the app running for days: after ten minutes the answers are asked for anew. */
const MAX_AGE = 10 * 60_000;

/**
 * One GraphQL client, bound to the server's batch endpoint and sending through one of the HTTP clients.
 * The GraphQL library is loaded with the first query: the sign-in needs none of it.
 */
export class ApolloHelper {
  private client?: Promise<ApolloClient>;
  private answersSince = Date.now();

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

  sendRequest<D>(
    type: 'query' | 'mutation',
    document: string,
    variables: OperationVariables | null,
    { context, ...options }: GraphQLOptions = {},
  ): Observable<GraphQLResult<D>> {
    return from(Promise.all([this.getClient(), import('@apollo/client')])).pipe(
      switchMap(([client, { gql }]) => {
        this.dropOldAnswers(client);
        const call = { variables: variables ?? undefined, context: { httpContext: context } };
        return type === 'query'
          ? client.query<D>({ ...options, ...call, query: gql(document) })
          : client.mutate<D>({ ...call, mutation: gql(document) });
      }),
    );
  }

  /** Drops the cached answers of these top-level fields, after a write that made them stale. */
  async forget(...fields: string[]): Promise<void> {
    const client = await this.client;
    fields.forEach((fieldName) => client?.cache.evict({ id: 'ROOT_QUERY', fieldName }));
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
    const [{ ApolloClient, InMemoryCache }, { HttpBatchLink }] = await Promise.all([
      import('@apollo/client'),
      import('apollo-angular/http'),
    ]);
    /** An answer stays as the server gave it: its rows replace what was known and are never merged. */
    class AnswerCache extends InMemoryCache {
      override write(options: Cache.WriteOptions) {
        return super.write({ ...options, overwrite: true });
      }
    }
    return new ApolloClient({
      clientAwareness: { name: this.name },
      link: new HttpBatchLink(this.httpClient).create({
        uri: `${this.endpoint}graphql/batch`,
        batchInterval: 1,
        batchMax: 1,
      }),
      cache: new AnswerCache({ dataIdFromObject: () => undefined }),
    });
  }
}
