import { Observable, ReplaySubject } from 'rxjs';

/** Begins a call at once and never cancels it, even if nobody waits for its answer any more. */
export function sentAnyway<A>(call: Observable<A>): Observable<A> {
  const answer$ = new ReplaySubject<A>(1);
  call.subscribe(answer$);
  return answer$;
}
