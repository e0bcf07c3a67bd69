import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable, map, of, share, tap } from 'rxjs';
import { callFor } from '@qor/http/asker';
import { ChangedRecords, ChangingRecords } from './changed-records';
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
  /** Without one, a query equal to an earlier one may be answered from what is known. */
  fetchPolicy?: 'no-cache' | 'network-only' | 'cache-first';
}

interface KnownAnswer {
  kind: string;
  since: number;
  result: GraphQLResult;
}

/** What a query asks for: its one field at the top. */
const kindOf = (document: string) => /{\s*(\w+)/.exec(document)?.[1] ?? '';

/** GraphQL by one of the HTTP clients, each operation in a request of its own. Keeps the answers. */
export class ApolloHelper {
  /** By query and variables. Each stays whole, as the server gave it: there may be thousands of rows. */
  private readonly answers = new Map<string, KnownAnswer>();
  private readonly running = new Map<string, Observable<GraphQLResult>>();
  private readonly changes = inject(ChangedRecords);

  constructor(
    private readonly endpoint: string,
    private readonly httpClient: HttpClient,
  ) {
    this.changes.kinds$.subscribe((kinds) => {
      // What is on its way may have been read before the change.
      this.running.clear();
      this.drop(({ kind }) => !kinds || kinds.includes(kind));
    });
  }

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
    return callFor((asker) => {
      if (type === 'mutation') {
        return this.post<D>(document, variables);
      }
      asker?.kinds.add(kindOf(document));
      const policy = fetchPolicy ?? (asker?.isAgain ? 'network-only' : 'cache-first');
      return this.query(document, variables, policy) as Observable<GraphQLResult<D>>;
    });
  }

  /**
   * After a write that made answers stale: drops those of these top-level fields, and whoever shows some asks again.
   */
  forget(...fields: ChangingRecords[]): void {
    this.changes.tell(fields);
  }

  /** Ends with the last of those who wait for its answer: equal queries that run side by side share it. */
  private query(
    document: string,
    variables: Variables,
    fetchPolicy: GraphQLOptions['fetchPolicy'],
  ): Observable<GraphQLResult> {
    this.drop(({ since }) => Date.now() - since > MAX_ANSWER_AGE);
    const key = JSON.stringify([document, variables]);
    const known = fetchPolicy === 'cache-first' && this.answers.get(key);
    if (known) {
      return of(known.result);
    }
    const call = `${fetchPolicy} ${key}`;
    const running = this.running.get(call);
    if (running) {
      return running;
    }
    // What is known to have changed since is neither shared nor kept.
    const isLatest = () => this.running.get(call) === answer;
    const answer: Observable<GraphQLResult> = this.post(document, variables).pipe(
      tap({
        next: (result) => {
          if (fetchPolicy !== 'no-cache' && isLatest()) {
            this.answers.set(key, { kind: kindOf(document), since: Date.now(), result });
          }
        },
        finalize: () => isLatest() && this.running.delete(call),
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

  private drop(isStale: (answer: KnownAnswer) => boolean): void {
    this.answers.forEach((answer, key) => isStale(answer) && this.answers.delete(key));
  }
}
