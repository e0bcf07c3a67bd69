import { Observable } from 'rxjs';

/** Who asks the server for something. */
interface Asker {
  /** What is known already would not help. */
  readonly isAgain: boolean;
  /** The kinds of records that it has asked for. */
  readonly kinds: Set<string>;
}

/** Set while a stream begins or hands on an answer: what it calls then is asked for by the same. */
let current: Asker | undefined;

function within<T>(asker: Asker | undefined, work: () => T): T {
  const outer = current;
  current = asker;
  try {
    return work();
  } finally {
    current = outer;
  }
}

/**
 * Tells all calls behind a stream who asks, however deep in the services they are made, and also those that follow
 * from the answer of another one.
 */
export function askedBy<T>(asker: Asker, source: Observable<T>): Observable<T> {
  return new Observable((subscriber) => within(asker, () => source.subscribe(subscriber)));
}

/** For the clients: makes a call for whoever subscribes to it. */
export function callFor<T>(call: (asker?: Asker) => Observable<T>): Observable<T> {
  return new Observable((subscriber) => {
    const asker = current;
    return call(asker).subscribe({
      next: (value) => within(asker, () => subscriber.next(value)),
      error: (failure) => within(asker, () => subscriber.error(failure)),
      complete: () => within(asker, () => subscriber.complete()),
    });
  });
}
