/*
 * Declares a store whose state starts as an empty `data` map and an empty `entities` list, with a
 * selector for it.
 */
import { StateStore, createStateStoreSelector } from '@dalo/store/store-class';

export interface DataStoreState {
  data: Record<string, unknown>;
  entities: { key: string }[];
}

@StateStore<DataStoreState>({ data: {}, entities: [] })
export class DataStore {
  static readonly $state$ = createStateStoreSelector<DataStoreState>(DataStore);
}
