import { Injector, Type, inject } from '@angular/core';
import { Observable, defer, switchMap } from 'rxjs';

/**
 * For what runs from the start on: a service whose code loads with its first use. Where it can't be loaded, the use of
 * it fails.
 */
export function lazyService<S>(
  load: () => Promise<Type<S>>,
): <T>(use: (service: S) => Observable<T>) => Observable<T> {
  const injector = inject(Injector);
  return (use) => defer(load).pipe(switchMap((service) => use(injector.get(service))));
}
