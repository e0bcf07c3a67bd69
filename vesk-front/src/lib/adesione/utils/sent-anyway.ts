import { Observable, ReplaySubject } from 'rxjs';

/** Begins a call at once, and lets it end whoever still waits for it. Gives its answer. */
export function sentAnyway<A>(call: Observable<A>): Observable<A> {
  const answer$ = new ReplaySubject<A>(1);
  call.subscribe(answer$);
  return answer$;
}
