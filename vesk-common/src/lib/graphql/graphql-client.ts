import { HttpClient } from '@angular/common/http';
import {
  ApolloClient,
  ApolloLink,
  Cache,
  DataValue,
  DocumentNode,
  ErrorLike,
  FetchPolicy,
  InMemoryCache,
  OperationVariables,
  gql,
} from '@apollo/client';
import { print } from '@apollo/client/utilities';
import { HttpBatchLink } from 'apollo-angular/http';
import { NEVER, Observable, Subject, catchError, finalize, from, share, takeUntil, tap } from 'rxjs';
import { MAX_ANSWER_AGE } from './max-answer-age';

export interface GraphQLResult<D = unknown> {
  data?: D;
  error?: ErrorLike;
}

interface GraphQLCall {
  document: string;
  variables?: OperationVariables;
}

/** The top-level fields of a query. */
const fieldsOf = ({ definitions }: DocumentNode): string[] =>
  definitions.flatMap((definition) =>
    'selectionSet' in definition
      ? definition.selectionSet.selections.flatMap((field) => ('name' in field ? field.name.value : []))
      : [],
  );

/**
 * Each answer stays whole, as the server gave it. The library's own way, to take it apart and to put it together again,
 * stops the page for seconds where there are thousands of rows.
 */
class AnswerCache extends InMemoryCache {
  private readonly answers = new Map<string, Cache.WriteOptions>();

  override write(answer: Cache.WriteOptions): undefined {
    this.answers.set(keyOf(answer), answer);
  }

  override diff<D>(query: Cache.DiffOptions): Cache.InternalDiffResultWithDataState<D> {
    const answer = this.answers.get(keyOf(query));
    return answer
      ? { complete: true, dataState: 'complete', result: answer.result as DataValue.Complete<D> }
      : { complete: false, dataState: 'empty', result: null };
  }

  override transformDocument(document: DocumentNode): DocumentNode {
    return document;
  }

  /** Without a field, all. */
  override evict({ fieldName }: Cache.EvictOptions): boolean {
    const stale = [...this.answers].filter(
      ([, { query }]) => !fieldName || fieldsOf(query).includes(fieldName),
    );
    stale.forEach(([key]) => this.answers.delete(key));
    return stale.length > 0;
  }
}

const keyOf = ({ query, variables }: Cache.DiffOptions | Cache.WriteOptions) =>
  JSON.stringify([print(query), variables]);

/** The library gives promises, which can't be left: the request of a query ends here, without a result. */
const untilAbandoned = new ApolloLink((operation, forward) =>
  forward(operation).pipe(takeUntil(operation.getContext()['abandoned'] ?? NEVER)),
);

/** The library turns failed calls into errors of its own. Inside another error they come through as they are. */
function wrapsFailures(client: HttpClient): HttpClient {
  const request = (method: string, url: string, options: object) =>
    client.request(method, url, options).pipe(
      catchError((cause) => {
        throw new Error('The call has failed.', { cause });
      }),
    );
  return { request } as HttpClient;
}

function throwCause(failure: Error): never {
  throw failure.cause ?? failure;
}

/** The GraphQL library, loaded with the first query. */
export class GraphQLClient {
  private readonly client: ApolloClient;
  private readonly running = new Map<string, Observable<unknown>>();
  private answersSince = Date.now();

  constructor(name: string, uri: string, httpClient: HttpClient) {
    const http = new HttpBatchLink(wrapsFailures(httpClient)).create({ uri, batchInterval: 1, batchMax: 1 });
    this.client = new ApolloClient({
      clientAwareness: { name },
      link: untilAbandoned.concat(http),
      queryDeduplication: false,
      cache: new AnswerCache(),
    });
  }

  /** Ends with the last of those who wait for its answer: equal queries that run side by side share it. */
  query<D>({ document, variables }: GraphQLCall, fetchPolicy: FetchPolicy): Observable<GraphQLResult<D>> {
    const key = JSON.stringify([document, variables, fetchPolicy]);
    const running = this.running.get(key) as Observable<GraphQLResult<D>> | undefined;
    if (running) {
      return running;
    }
    this.dropOldAnswers();
    const abandoned = new Subject<void>();
    const context = { abandoned };
    const end = () => this.running.delete(key);
    const answer = from(this.client.query<D>({ query: gql(document), variables, fetchPolicy, context })).pipe(
      catchError(throwCause),
      tap({ next: end, error: end, unsubscribe: end }),
      finalize(() => abandoned.next()),
      share(),
    );
    this.running.set(key, answer);
    return answer;
  }

  /** Goes to its end, whoever waits. */
  mutate<D>({ document, variables }: GraphQLCall): Observable<GraphQLResult<D>> {
    const mutation = gql(document);
    return from(this.client.mutate<D>({ mutation, variables, fetchPolicy: 'no-cache' })).pipe(
      catchError(throwCause),
    );
  }

  fieldsOf(document: string): string[] {
    return fieldsOf(gql(document));
  }

  /** Without fields, all that is known. */
  forget(fields: readonly (string | undefined)[] = [undefined]): void {
    this.running.clear();
    fields.forEach((fieldName) => this.client.cache.evict({ fieldName }));
  }

  private dropOldAnswers(): void {
    if (Date.now() - this.answersSince > MAX_ANSWER_AGE) {
      this.client.cache.evict({});
      this.answersSince = Date.now();
    }
  }
}
