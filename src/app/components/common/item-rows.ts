import { DataSource } from '@angular/cdk/collections';
import { Signal } from '@angular/core';
import { Loaded } from '@vesk-common/loading/loaded';

/** What lists and carousels draw. */
export interface ItemRows<T> extends DataSource<T>, Loaded {
  /** Rows loaded so far. */
  readonly size: Signal<number>;
}
