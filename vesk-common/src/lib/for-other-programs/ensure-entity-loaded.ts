import { Store } from '@ngrx/store';
import { Observable, filter, map } from 'rxjs';
import { DataStore } from '../store/data-store/data-store';
import { DataClear, DataLoad } from '../store/data-store/data-store.actions';
import { EntityState } from '../store/data-store/data-store.models';
import { ensureLoaded } from '../store/operators';

/**
 * Waits for an entity, which must be registered, and asks for it when nobody has. Gives whether it is
 * loaded. `alreadyLoaded` tells whether loaded data is what the identifier asks for; other data is
 * dropped and loaded anew.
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
