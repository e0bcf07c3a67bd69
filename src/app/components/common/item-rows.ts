import { DataSource } from '@angular/cdk/collections';
import { Signal } from '@angular/core';
import { Loaded } from '@vesk-common/loading/loaded';

/**
 * For `trackBy` of virtual lists. Rows that are loaded again then keep their elements. If an element moved, the browser
 * would scroll with it.
 */
export const byIndex = (index: number) => index;

/** The rows of a list or a carousel. */
export interface ItemRows<T> extends DataSource<T>, Loaded {
  /** Number of rows loaded so far. */
  readonly size: Signal<number>;
}
