/*
 * Keeps the records of all entities in one slice of the NgRx store. Features register an id first
 * and then read its record through a selector. The reducers turn each action into a patch or a
 * whole new record, and all but the registration end in `setEntityState`, which copies the state.
 * A load drops the old data at its start, whereas a save keeps it until the server returns
 * something new.
 */
import { createSelector } from '@ngrx/store';
import { ActionReducer, StateStore, createStateStoreSelector } from '@dalo/store/store-class';
import {
  DataClear,
  DataLoad,
  DataLoadError,
  DataLoadSuccess,
  DataPatchState,
  DataSave,
  DataSaveError,
  DataSaveSuccess,
  DataSetState,
  DataSupportEntities,
  DataSupportEntity,
} from './data-store.actions';
import { DataStoreState, EntityState } from './data-store.models';

type EntitySelector = (state: object) => EntityState | undefined;

/**
 * The undefined fields are written out on purpose: spread over a record, they overwrite its old
 * data and error.
 */
const EMPTY: EntityState = { data: undefined, error: undefined, loaded: false, loading: false };

/** One slice for any number of entities, each loaded and saved on its own. */
@StateStore<DataStoreState>({ data: {}, entities: [] })
export class DataStore {
  static readonly $state$ = createStateStoreSelector<DataStoreState>(DataStore);

  /**
   * Static, so that callers who ask for the same id share one memoized selector. An entry stays
   * for as long as the program runs.
   */
  private static readonly selectors = new Map<string, EntitySelector>();

  /** The entity's record, once registered; all callers share one selector. */
  static entityStateSelector(entityId: string): EntitySelector {
    // For an id without a record the selector gives undefined.
    const selector =
      DataStore.selectors.get(entityId) ?? createSelector(DataStore.$state$, ({ data }) => data[entityId]);
    DataStore.selectors.set(entityId, selector);
    return selector;
  }

  @ActionReducer<DataSupportEntity | DataSupportEntities>(DataSupportEntity, DataSupportEntities)
  supportEntity(state: DataStoreState, action: DataSupportEntity | DataSupportEntities): DataStoreState {
    // One reducer serves both actions. The field that is present tells a single id from a list.
    const ids = 'entityId' in action ? [action.entityId] : action.entityIds;
    const idle = Object.fromEntries(ids.map((id) => [id, { loaded: false, loading: false }]));
    // Existing records are spread last and win over the idle ones. If 'rates' holds [1] and is
    // registered again, it keeps [1], and only `entities` grows by one entry.
    return {
      data: { ...idle, ...state.data },
      entities: [...state.entities, ...ids.map((key) => ({ key }))],
    };
  }

  @ActionReducer(DataLoad)
  dataLoad(state: DataStoreState, { entityId }: DataLoad): DataStoreState {
    return this.patchEntityState(state, entityId, { ...EMPTY, loading: true });
  }

  @ActionReducer(DataClear)
  dataClear(state: DataStoreState, { entityId }: DataClear): DataStoreState {
    return this.patchEntityState(state, entityId, EMPTY);
  }

  @ActionReducer(DataLoadSuccess)
  dataLoadSuccess(state: DataStoreState, { entityId, data }: DataLoadSuccess): DataStoreState {
    return this.patchEntityState(state, entityId, { data, error: undefined, loaded: true, loading: false });
  }

  @ActionReducer(DataSaveSuccess)
  dataSaveSuccess(state: DataStoreState, action: DataSaveSuccess): DataStoreState {
    // Falls back to the data from before the save. With 'a' in the record and no data in the
    // action, 'a' stays and `loaded` is true; after a clear there is nothing to fall back to, and
    // `loaded` is false.
    const data = action.data || state.data[action.entityId]?.data;
    return this.patchEntityState(state, action.entityId, {
      data,
      error: undefined,
      loaded: Boolean(data),
      loading: false,
    });
  }

  @ActionReducer(DataSave)
  dataSave(state: DataStoreState, { entityId }: DataSave): DataStoreState {
    // `data` and `loaded` aren't in the patch, so pages can go on showing the old data while the
    // save runs.
    return this.patchEntityState(state, entityId, { error: undefined, loading: true });
  }

  @ActionReducer(DataLoadError)
  dataLoadError(state: DataStoreState, { entityId, err }: DataLoadError): DataStoreState {
    // Unlike a failed save, a failed load leaves no data behind.
    return this.patchEntityState(state, entityId, { ...EMPTY, error: err });
  }

  @ActionReducer(DataSaveError)
  dataSaveError(state: DataStoreState, { entityId, err }: DataSaveError): DataStoreState {
    return this.patchEntityState(state, entityId, {
      error: err,
      loaded: Boolean(state.data[entityId]?.data),
      loading: false,
    });
  }

  @ActionReducer(DataSetState)
  dataSetState(state: DataStoreState, action: DataSetState): DataStoreState {
    return this.setEntityState(state, action.entityId, action.state);
  }

  @ActionReducer(DataPatchState)
  dataPatchState(state: DataStoreState, action: DataPatchState): DataStoreState {
    return this.patchEntityState(state, action.entityId, action.state);
  }

  /**
   * Builds the record in three layers: idle flags, the current record, then the patch. On {
   * loaded: true, data: 'a' } the patch { loading: true } gives { loaded: true, loading: true,
   * data: 'a' }. A field that the patch sets to undefined also overwrites the current one. The
   * idle flags matter only where no record exists yet.
   */
  private patchEntityState(state: DataStoreState, id: string, patch: Partial<EntityState>): DataStoreState {
    return this.setEntityState(state, id, { loaded: false, loading: false, ...state.data[id], ...patch });
  }

  /**
   * Copies the slice and its `data`, but keeps the other records as the same objects, so selectors
   * of other entities return an unchanged reference.
   */
  private setEntityState(state: DataStoreState, id: string, record: EntityState): DataStoreState {
    return { ...state, data: { ...state.data, [id]: record } };
  }
}
