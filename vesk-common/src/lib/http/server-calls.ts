import {
  HttpContextToken,
  HttpErrorResponse,
  HttpInterceptorFn,
  HttpParams,
  provideHttpClient,
  withInterceptors,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { EnvironmentProviders } from '@angular/core';
import { MonoTypeOperatorFunction, throwError } from 'rxjs';
// eslint-disable-next-line no-restricted-syntax -- it is done here
import { timeout } from 'rxjs';

export const MINUTE = 60_000;

/**
 * How long a call may last without an answer or progress, in milliseconds. Then it fails like a call with a broken
 * connection. A call can set another time in its `context`.
 */
export const CALL_TIMEOUT = new HttpContextToken(() => MINUTE);

/** Fails like a call with a broken connection when nothing comes for `each` milliseconds. */
export const failWithoutAnswer = <T>(each = MINUTE, url?: string): MonoTypeOperatorFunction<T> =>
  timeout({
    each,
    with: () => throwError(() => new HttpErrorResponse({ status: 0, statusText: 'No sign of life', url })),
  });

export const callTimeoutInterceptor: HttpInterceptorFn = (request, next) => {
  const { body, context, urlWithParams: url } = request;
  // Not for URL-encoded forms, which go to identity providers: to follow an upload to another site, the browser first
  // sends an OPTIONS request, which they may refuse.
  const reportProgress = !(body instanceof HttpParams);
  return next(request.clone({ reportProgress })).pipe(failWithoutAnswer(context.get(CALL_TIMEOUT), url));
};

/** Provides the HTTP client that all calls use. */
export const provideServerCalls = (): EnvironmentProviders =>
  provideHttpClient(withInterceptors([callTimeoutInterceptor]), withInterceptorsFromDi());
