import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable, defer, map, of, share, tap } from 'rxjs';
import { ChangedRecords } from './changed-records';
import { MAX_ANSWER_AGE } from './max-answer-age';

type GraphQLErrors = readonly { message: string }[];
type Variables = Record<string, unknown> | null;

export interface GraphQLResult<D = unknown> {
  data?: D;
  errors?: GraphQLErrors;
}

/** Picks the value of a query's stream from its answer. */
export type MapFn<D, R> = (data: D, errors?: GraphQLErrors, result?: GraphQLResult<D>) => R;

export interface GraphQLOptions {
  /** By default the answer of an equal earlier query may be used again. */
  fetchPolicy?: 'no-cache' | 'network-only' | 'cache-first';
}

interface KnownAnswer {
  /** The version of `ChangedRecords` when the answer was asked for. */
  version: number;
  receivedAt: number;
  result: GraphQLResult;
}

/**
 * Sends GraphQL operations with one of the HTTP clients, each in a request of its own, and caches the answers. Despite
 * its name, it uses no library.
 */
export class ApolloHelper {
  /**
   * Answers by query and variables. They are kept as the server gave them, because a copy of thousands of rows takes
   * time.
   */
  private readonly answers = new Map<string, KnownAnswer>();
  private readonly running = new Map<string, Observable<GraphQLResult>>();
  private readonly changes = inject(ChangedRecords);

  constructor(
    private readonly endpoint: string,
    private readonly httpClient: HttpClient,
  ) {}

  getResponse<D, R = GraphQLResult<D>>(
    type: 'query' | 'mutation',
    document: string,
    variables: Variables,
    mapFn?: MapFn<D, R>,
    options?: GraphQLOptions,
  ): Observable<R> {
    return this.sendRequest<D>(type, document, variables, options).pipe(
      map((result) => (mapFn ? mapFn(result.data as D, result.errors, result) : (result as R))),
    );
  }

  sendRequest<D>(
    type: 'query' | 'mutation',
    document: string,
    variables: Variables,
    { fetchPolicy }: GraphQLOptions = {},
  ): Observable<GraphQLResult<D>> {
    return type === 'mutation'
      ? this.post<D>(document, variables)
      : defer(() => this.query(document, variables, fetchPolicy) as Observable<GraphQLResult<D>>);
  }

  /** After a write: drops all answers that are kept, and everything that shows records reads them again. */
  forget(): void {
    this.changes.emit();
  }

  /** Equal queries that run at the same time share one call. It is cancelled when its last subscriber leaves. */
  private query(
    document: string,
    variables: Variables,
    fetchPolicy: GraphQLOptions['fetchPolicy'] = 'cache-first',
  ): Observable<GraphQLResult> {
    const { version } = this.changes;
    this.answers.forEach((answer, key) => {
      if (answer.version !== version || Date.now() - answer.receivedAt > MAX_ANSWER_AGE) {
        this.answers.delete(key);
      }
    });
    const key = JSON.stringify([document, variables]);
    const known = fetchPolicy === 'cache-first' && this.answers.get(key);
    if (known) {
      return of(known.result);
    }
    const call = `${version} ${fetchPolicy} ${key}`;
    const running = this.running.get(call);
    if (running) {
      return running;
    }
    const answer: Observable<GraphQLResult> = this.post(document, variables).pipe(
      tap({
        next: (result) => {
          // Removed before its subscribers get the answer, because they may start an equal query then.
          this.running.delete(call);
          if (fetchPolicy !== 'no-cache') {
            this.answers.set(key, { version, receivedAt: Date.now(), result });
          }
        },
        finalize: () => this.running.delete(call),
      }),
      share(),
    );
    this.running.set(call, answer);
    return answer;
  }

  private post<D>(query: string, variables: Variables): Observable<GraphQLResult<D>> {
    const batch = [{ query, variables: variables ?? {} }];
    return this.httpClient.post<GraphQLResult<D>[]>(`${this.endpoint}graphql/batch`, batch).pipe(
      map(([result]) => {
        if (result.errors?.length || !result.data) {
          const reasons = result.errors?.map(({ message }) => message) ?? ['The answer holds no data.'];
          throw new Error(reasons.join('\n'), { cause: result.errors });
        }
        return result;
      }),
    );
  }
}
