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
 * How long a call may give no sign of life, in milliseconds: an answer, or progress of what goes up or down. Then it
 * fails, like one whose connection broke. A call that has to be given up sooner, or may stay silent for longer, says so
 * in its `context`.
 */
export const LONGEST_SILENCE = new HttpContextToken(() => MINUTE);

/** Fails like a call whose connection broke, where nothing comes for so long. */
export const orUnanswered = <T>(each = MINUTE, url?: string): MonoTypeOperatorFunction<T> =>
  timeout({
    each,
    with: () => throwError(() => new HttpErrorResponse({ status: 0, statusText: 'No sign of life', url })),
  });

export const endInSilence: HttpInterceptorFn = (request, next) => {
  const { body, context, urlWithParams: url } = request;
  // Small forms go without: where somebody listens to what goes up, browsers first ask another site for its leave, and
  // identity providers may give none.
  const reportProgress = !(body instanceof HttpParams);
  return next(request.clone({ reportProgress })).pipe(orUnanswered(context.get(LONGEST_SILENCE), url));
};

/** The way by which all calls go, of whatever client. */
export const provideServerCalls = (): EnvironmentProviders =>
  provideHttpClient(withInterceptors([endInSilence]), withInterceptorsFromDi());
