import { HttpErrorResponse } from '@angular/common/http';
import { Observable, ReplaySubject } from 'rxjs';

const REFUSALS = [400, 401, 403, 404, 415];

/** The server answered and said no. Any other failure points to the connection or to the server itself. */
export function isRefusal(failure: unknown): boolean {
  return REFUSALS.includes((failure as { status?: number } | null)?.status ?? 0);
}

/** Replaces a failure that came before anything was sent. `Sending` treats it as a refusal. */
export const nothingSent = () => new HttpErrorResponse({ status: 400 });

/** The server no longer has the record, or no longer gives it to this caller. */
export function isGone(failure: unknown): boolean {
  return [403, 404].includes((failure as { status?: number } | null)?.status ?? 0);
}

/** The call got no answer, or one that is neither a success nor a refusal. */
export function isUnreachable(failure: unknown): boolean {
  return failure instanceof HttpErrorResponse && !isRefusal(failure);
}

/**
 * No answer came from the server: the connection is lost, or a firewall or the Wi-Fi of a hotel answered with a web
 * page. Angular reports such a page as a failure with the status of a success.
 */
export function isUnanswered(failure: unknown): boolean {
  return failure instanceof HttpErrorResponse && failure.status < 300;
}

/** Whether an address can be loaded as a picture. The loading starts at once. */
export function isReachable(url: string): Observable<boolean> {
  const outcome = new ReplaySubject<boolean>(1);
  const finish = (reachable: boolean) => {
    outcome.next(reachable);
    outcome.complete();
  };
  const image = new Image();
  image.onload = () => finish(true);
  image.onerror = () => finish(false);
  image.src = url;
  return outcome.asObservable();
}
