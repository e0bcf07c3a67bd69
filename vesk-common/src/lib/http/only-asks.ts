import { HttpContext, HttpContextToken } from '@angular/common/http';

/** Set at calls that change nothing on the server, though they are posted. */
export const ONLY_ASKS = new HttpContextToken(() => false);

/** For the `context` of a question that is posted. What its caller says of the call still holds. */
export function onlyAsks(call = new HttpContext()): HttpContext {
  const context = new HttpContext().set(ONLY_ASKS, true);
  [...call.keys()].forEach((token) => context.set(token, call.get(token)));
  return context;
}
