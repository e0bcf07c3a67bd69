import { Observable, map } from 'rxjs';
import { presentErrors } from '@vesk-common/validators/present-errors';

/** The main server's reply envelope. */
export interface VeskResponse<T = unknown, E = Record<string, unknown>> {
  data?: T;
  /** Named refusal flags; present only when the server refuses. */
  errors?: E | null;
}

/** True if the reply names a reason for a refusal. The server may send such a reply with the status of a success. */
export function hasErrors(reply: unknown): boolean {
  return Boolean(presentErrors((reply as VeskResponse | null | undefined)?.errors ?? {}));
}

/** The payloads of a client call; null where an envelope has none or the reply is empty. */
export function veskResponseData<T>(replies: Observable<VeskResponse<T> | null>): Observable<T | null> {
  return replies.pipe(map((reply) => reply?.data || null));
}

/**
 * The payloads of a call that must answer with a record. Any other payload is a failure, because callers read its keys.
 */
export function veskResponseMap<T extends object>(replies: Observable<VeskResponse<T>>): Observable<T> {
  return replies.pipe(
    map(({ data }) => {
      if (typeof data !== 'object' || data === null || Array.isArray(data)) {
        throw new Error('The reply holds no record.');
      }
      return data;
    }),
  );
}
