import { inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { Observable, catchError, of } from 'rxjs';
import { LoadableState, ensureLoaded } from './operators';

/** For guards: opens a page when the slice is loaded, and loads it first if needed. */
export function whenLoaded<S extends LoadableState>(
  slice: (state: object) => S,
  load: () => Action,
): () => Observable<boolean> {
  const store = inject(Store);
  return () =>
    ensureLoaded(store.select(slice), () => store.dispatch(load())).pipe(catchError(() => of(false)));
}
