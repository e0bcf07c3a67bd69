import { Store } from '@ngrx/store';
import { Observable, filter, map } from 'rxjs';
import { DataStore } from '../store/data-store/data-store';
import { DataClear, DataLoad } from '../store/data-store/data-store.actions';
import { EntityState } from '../store/data-store/data-store.models';
import { ensureLoaded } from '../store/operators';

/**
 * Loads a registered entity unless it is loaded or loading, and waits for it. Emits false when the load has failed.
 * `alreadyLoaded` tells whether the loaded data belongs to the identifier; other data is loaded again.
 */
export function ensureEntityLoaded<I>(
  store: Store,
  entityId: string,
  loadIdentifier: I,
  alreadyLoaded?: (entity: EntityState, loadIdentifier: I) => boolean,
): Observable<boolean> {
  const entity$ = store.select(DataStore.entityStateSelector(entityId)).pipe(
    map((entity) => {
      if (!entity) {
        throw new Error(`Entity "${entityId}" is not registered.`);
      }
      return entity;
    }),
    filter((entity) => {
      const stale = entity.loaded && alreadyLoaded?.(entity, loadIdentifier) === false;
      if (stale) {
        store.dispatch(new DataClear(entityId));
      }
      return !stale;
    }),
  );
  return ensureLoaded(entity$, () => store.dispatch(new DataLoad(entityId, loadIdentifier)));
}
