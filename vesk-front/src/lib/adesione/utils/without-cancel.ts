import { Observable, ReplaySubject } from 'rxjs';

/** Starts a call at once, and doesn't cancel it when its subscriber is gone. */
export function withoutCancel<A>(call: Observable<A>): Observable<A> {
  const answer$ = new ReplaySubject<A>(1);
  call.subscribe(answer$);
  return answer$;
}
