import { DataSource } from '@angular/cdk/collections';
import { Signal } from '@angular/core';
import { Loaded } from '@vesk-common/loading/loaded';

/** The rows of a list or a carousel. */
export interface ItemRows<T> extends DataSource<T>, Loaded {
  /** Number of rows loaded so far. */
  readonly size: Signal<number>;
}
