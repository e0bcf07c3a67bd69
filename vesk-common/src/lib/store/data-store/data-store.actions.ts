/*
 * Defines the actions by which features use the store of entities. They carry the id of an entity,
 * or a list of ids, so one set of classes serves any number of entities. A load or save begins
 * with a request and ends with a success or an error for that id; the others register entities or
 * change a record directly. Reducers and effects refer to an action by its class, while NgRx reads
 * the `type` of the dispatched instance, so each class needs a text of its own.
 */
import { EntityState } from './data-store.models';

export class DataSupportEntity {
  static readonly type = '[DS] Support Entity';
  readonly type = DataSupportEntity.type;

  constructor(readonly entityId: string) {}
}

export class DataSupportEntities {
  static readonly type = '[DS] Support Entities';
  readonly type = DataSupportEntities.type;

  constructor(readonly entityIds: string[]) {}
}

/**
 * The identifier tells the effect what to fetch, such as a year. The reducer doesn't store it, so
 * the record alone doesn't say which identifier it was loaded for.
 */
export class DataLoad<I = unknown> {
  static readonly type = '[DS] Entity Load';
  readonly type = DataLoad.type;

  constructor(
    readonly entityId: string,
    readonly identifier: I,
  ) {}
}

export class DataLoadSuccess<T = unknown> {
  static readonly type = '[DS] Entity Load Success';
  readonly type = DataLoadSuccess.type;

  constructor(
    readonly entityId: string,
    readonly data: T,
  ) {}
}

/**
 * The data is meant for the effect that calls the server. The reducer leaves it out, so the record
 * shows the old data until the save succeeds.
 */
export class DataSave<T = unknown> {
  static readonly type = '[DS] Entity Save';
  readonly type = DataSave.type;

  constructor(
    readonly entityId: string,
    readonly data: T,
  ) {}
}

export class DataSaveSuccess<T = unknown> {
  static readonly type = '[DS] Entity Save Success';
  readonly type = DataSaveSuccess.type;

  /** Without data the save returned nothing, and what was loaded before stays. */
  constructor(
    readonly entityId: string,
    readonly data?: T,
  ) {}
}

export class DataLoadError {
  static readonly type = '[DS] Entity Load Error';
  readonly type = DataLoadError.type;

  constructor(
    readonly entityId: string,
    readonly err: unknown,
  ) {}
}

export class DataSaveError {
  static readonly type = '[DS] Entity Save Error';
  readonly type = DataSaveError.type;

  constructor(
    readonly entityId: string,
    readonly err: unknown,
  ) {}
}

export class DataClear {
  static readonly type = '[DS] Entity Clear';
  readonly type = DataClear.type;

  constructor(readonly entityId: string) {}
}

/**
 * Replaces the whole record: fields that `state` leaves out are gone afterwards.
 */
export class DataSetState {
  static readonly type = '[DS] Entity Set State';
  readonly type = DataSetState.type;

  constructor(
    readonly entityId: string,
    readonly state: EntityState,
  ) {}
}

/**
 * Changes only the fields that are given, and keeps the others.
 */
export class DataPatchState {
  static readonly type = '[DS] Entity Patch State';
  readonly type = DataPatchState.type;

  constructor(
    readonly entityId: string,
    readonly state: Partial<EntityState>,
  ) {}
}
