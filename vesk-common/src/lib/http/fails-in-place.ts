import { HttpContext, HttpContextToken } from '@angular/common/http';

/**
 * Set at calls whose caller shows a failure where the customer stands: no offline page opens over it. Asked when
 * the call fails.
 */
export const FAILS_IN_PLACE = new HttpContextToken<() => boolean>(() => () => false);

/** For the `context` of a query. What sends something fails in place by itself. */
export function failsInPlace(when: () => boolean = () => true): HttpContext {
  return new HttpContext().set(FAILS_IN_PLACE, when);
}
