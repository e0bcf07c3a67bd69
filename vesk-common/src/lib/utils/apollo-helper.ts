import type { ErrorLike, FetchPolicy, OperationVariables } from '@apollo/client';
import { HttpClient, HttpContext, HttpContextToken } from '@angular/common/http';
import { Observable, from, map, switchMap } from 'rxjs';
import { inCallContext } from '@qor/http/call-context';
import type { GraphQLClient } from './graphql-client';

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

/**
 * One GraphQL client, bound to the server's batch endpoint and sending through one of the HTTP clients.
 * The GraphQL library is loaded with the first query: the sign-in needs none of it.
 */
export class ApolloHelper {
  private client?: Promise<GraphQLClient>;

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
    { context, fetchPolicy }: GraphQLOptions = {},
  ): Observable<GraphQLResult<D>> {
    return inCallContext((callContext) => {
      const httpContext = context ?? callContext;
      const call = { document, variables: variables ?? undefined, httpContext };
      const policy = fetchPolicy ?? (httpContext?.get(FROM_SERVER) ? 'network-only' : 'cache-first');
      return from(this.getClient()).pipe(
        switchMap((client) => (type === 'query' ? client.query<D>(call, policy) : client.mutate<D>(call))),
      );
    });
  }

  /** Drops the cached answers of these top-level fields, after a write that made them stale. */
  async forget(...fields: string[]): Promise<void> {
    (await this.client)?.forget(fields);
  }

  private getClient(): Promise<GraphQLClient> {
    return (this.client ??= import('./graphql-client').then(
      ({ GraphQLClient }) => new GraphQLClient(this.name, `${this.endpoint}graphql/batch`, this.httpClient),
      (failure) => {
        this.client = undefined;
        throw failure;
      },
    ));
  }
}
