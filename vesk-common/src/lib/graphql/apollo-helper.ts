import type { ErrorLike, FetchPolicy, OperationVariables } from '@apollo/client';
import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable, from, map, switchMap } from 'rxjs';
import { callFor } from '@qor/http/asker';
import { ChangedRecords } from './changed-records';
import type { GraphQLClient, GraphQLResult } from './graphql-client';

/** Picks the value of a query's stream from its answer. */
export type MapFn<D, R> = (data: D, errors?: ErrorLike, result?: GraphQLResult<D>) => R;

export interface GraphQLOptions {
  /** Without one, a query equal to an earlier one may be answered from the cache. */
  fetchPolicy?: Extract<FetchPolicy, 'no-cache' | 'network-only' | 'cache-first'>;
}

/**
 * One GraphQL client, bound to the server's batch endpoint and sending through one of the HTTP clients.
 * The GraphQL library is loaded with the first query: the sign-in needs none of it.
 */
export class ApolloHelper {
  private client?: Promise<GraphQLClient>;
  private readonly changes = inject(ChangedRecords);

  constructor(
    private readonly name: string,
    private readonly endpoint: string,
    private readonly httpClient: HttpClient,
  ) {
    this.changes.kinds$.subscribe(async (kinds) => (await this.client)?.forget(kinds));
  }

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
    { fetchPolicy }: GraphQLOptions = {},
  ): Observable<GraphQLResult<D>> {
    const call = { document, variables: variables ?? undefined };
    return callFor((asker) => {
      const policy = fetchPolicy ?? (asker?.isAgain ? 'network-only' : 'cache-first');
      return from(this.getClient()).pipe(
        switchMap((client) => {
          if (type === 'mutation') {
            return client.mutate<D>(call);
          }
          client.fieldsOf(document).forEach((field) => asker?.kinds.add(field));
          return client.query<D>(call, policy);
        }),
      );
    });
  }

  /**
   * After a write that made answers stale: drops those of these top-level fields, and whoever shows some asks again.
   */
  forget(...fields: string[]): void {
    this.changes.tell(fields);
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
