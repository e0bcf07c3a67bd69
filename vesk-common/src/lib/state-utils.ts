import { Observable, take } from 'rxjs';

/** The value that a stream emits at once on subscription, as selections from the store do. */
export function stateObservableValue<T>(source: Observable<T>): T {
  let emitted = false;
  let current: T | undefined;
  const subscription = source.pipe(take(1)).subscribe((value) => {
    emitted = true;
    current = value;
  });
  subscription.unsubscribe();
  if (!emitted) {
    throw new Error(
      'Source observable is not a state observable. Observable did not emit any value during synchronous subscribe.',
    );
  }
  return current as T;
}
