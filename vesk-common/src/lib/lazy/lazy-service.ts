import { Injector, Type, inject } from '@angular/core';
import { Observable, defer, switchMap } from 'rxjs';

/**
 * Gives code that runs at the start a service that is loaded on first use. If that fails, the stream of the caller
 * fails.
 */
export function lazyService<S>(
  load: () => Promise<Type<S>>,
): <T>(use: (service: S) => Observable<T>) => Observable<T> {
  const injector = inject(Injector);
  return (use) => defer(load).pipe(switchMap((service) => use(injector.get(service))));
}
