import { HttpHandler, HttpRequest } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { QorHttpClientBase } from '@qor/http/http-client-base';
import { QorHttpInterceptor } from '@qor/http/http-interceptor';
import { jsonPrepareDates, jsonReviveDates } from '@qor/http/json-dates';
import { $api, $rootApi } from '@vesk-common-root/api';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ApolloHelper, GraphQLOptions, GraphQLResult, MapFn } from '../graphql/apollo-helper';
import { EnvironmentService } from './environment.service';
import { HttpEnvironmentHandler } from './http-environment.handler';

type Variables = Record<string, unknown> | null;

/** Makes the browser ask the server again, because it caches replies by address, whoever was signed in. */
function uncached(request: HttpRequest<unknown>): HttpRequest<unknown> {
  return request.method === 'GET' && request.headers.has('Authorization')
    ? request.clone({ setHeaders: { 'Cache-Control': 'no-cache', Pragma: 'no-cache' } })
    : request;
}

/** Base of the two clients of the main server, each with a GraphQL client of its own. */
export abstract class ApiHttpClient extends QorHttpClientBase {
  readonly appConfig = inject(APP_CONFIG);
  readonly endpoint = this.appConfig.apiEndpoint.replace(/\/?$/, '/');
  readonly apiEndpoint = `${this.endpoint}api/`;
  readonly apollo: ApolloHelper;

  protected constructor(interceptor: QorHttpInterceptor) {
    const next = inject(HttpHandler);
    const sender = { handle: (request: HttpRequest<unknown>) => next.handle(uncached(request)) };
    super(new HttpEnvironmentHandler(sender, inject(EnvironmentService)), interceptor, 'datetime');
    this.apollo = new ApolloHelper(this.endpoint, this.client);
  }

  /** @deprecated Build addresses with `$api` and `$rootApi`. */
  apiUrl(path: string, fromRoot = false): string {
    return fromRoot ? $rootApi.raw`${path}` : $api.raw`${path}`;
  }

  /**
   * `mapFn` gets the cached data, with dates as texts, and must not change it. Its result is returned as a copy with
   * real dates, which the caller may change.
   */
  query<D, R>(
    document: string,
    variables: Variables,
    mapFn: MapFn<D, R>,
    options?: GraphQLOptions,
  ): Observable<R>;
  query<D>(document: string, variables: Variables, options?: GraphQLOptions): Observable<GraphQLResult<D>>;
  query<D, R>(
    document: string,
    variables: Variables,
    mapFnOrOptions?: MapFn<D, R> | GraphQLOptions,
    options?: GraphQLOptions,
  ): Observable<unknown> {
    return this.run('query', document, variables, mapFnOrOptions, options);
  }

  mutate<D, R>(
    document: string,
    variables: Variables,
    mapFn: MapFn<D, R>,
    options?: GraphQLOptions,
  ): Observable<R>;
  mutate<D>(document: string, variables: Variables, options?: GraphQLOptions): Observable<GraphQLResult<D>>;
  mutate<D, R>(
    document: string,
    variables: Variables,
    mapFnOrOptions?: MapFn<D, R> | GraphQLOptions,
    options?: GraphQLOptions,
  ): Observable<unknown> {
    return this.run('mutation', document, variables, mapFnOrOptions, options);
  }

  private run<D, R>(
    type: 'query' | 'mutation',
    document: string,
    variables: Variables,
    mapFnOrOptions?: MapFn<D, R> | GraphQLOptions,
    options?: GraphQLOptions,
  ): Observable<unknown> {
    const [mapFn, queryOptions] =
      typeof mapFnOrOptions === 'function'
        ? [mapFnOrOptions, options]
        : [undefined, mapFnOrOptions ?? options];
    const prepared = jsonPrepareDates(variables, this.dateMode) as Variables;
    return this.apollo
      .getResponse<D, R>(type, document, prepared, mapFn, queryOptions)
      .pipe(map((result) => jsonReviveDates(result, this.dateMode)));
  }
}
