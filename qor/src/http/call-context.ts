import { HttpContext } from '@angular/common/http';
import { Observable } from 'rxjs';

/** Set while a stream begins or hands on an answer: what it calls then belongs to it. */
let current: HttpContext | undefined;

function within<T>(context: HttpContext | undefined, work: () => T): T {
  const outer = current;
  current = context;
  try {
    return work();
  } finally {
    current = outer;
  }
}

/**
 * Gives a context to all calls behind a stream, however deep in the services they are made, and also to those
 * that follow from the answer of another one. A call that names a context of its own keeps it.
 */
export function withCallContext<T>(context: HttpContext, source: Observable<T>): Observable<T> {
  return new Observable((subscriber) => within(context, () => source.subscribe(subscriber)));
}

/** For the clients: makes a call in the context of its subscriber. */
export function inCallContext<T>(call: (context?: HttpContext) => Observable<T>): Observable<T> {
  return new Observable((subscriber) => {
    const context = current;
    return call(context).subscribe({
      next: (value) => within(context, () => subscriber.next(value)),
      error: (failure) => within(context, () => subscriber.error(failure)),
      complete: () => within(context, () => subscriber.complete()),
    });
  });
}
