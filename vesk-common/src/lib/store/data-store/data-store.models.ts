/** A record that a feature loads and saves on its own, under an id of its choice. */
export interface EntityState<T = unknown> {
  loading: boolean;
  loaded: boolean;
  data?: T;
  /** The refusal flags or the error of the last failed load or save. */
  error?: unknown;
}

export interface DataStoreState {
  /** The records of the registered entities. */
  data: Record<string, EntityState | undefined>;
  /** The registrations, in the order in which they were made. */
  entities: { key: string }[];
}
