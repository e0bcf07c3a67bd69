import { signal } from '@angular/core';
import { EMPTY, Observable, concatWith, defer, finalize, ignoreElements, take, timer } from 'rxjs';

/** An item stays busy for this long after its download, so that the customer sees a quick one. In milliseconds. */
const RELEASE_DELAY = 100;

/** Items with a running task. Each item has one task at a time. */
export class BusyItems<T> {
  private readonly items = signal<ReadonlySet<T>>(new Set());

  has(item: T): boolean {
    return this.items().has(item);
  }

  /** Does nothing while the item is busy. */
  run<R>(item: T, task: () => Observable<R>): Observable<R> {
    return defer(() => {
      if (this.has(item)) {
        return EMPTY;
      }
      this.items.update((items) => new Set([...items, item]));
      return task().pipe(
        finalize(() => this.items.update((items) => new Set([...items].filter((busy) => busy !== item)))),
      );
    });
  }

  /** Emits the first value of `download` at once. Only the item stays busy a little longer. */
  download<R>(item: T, download: () => Observable<R>): Observable<R> {
    const rest = timer(RELEASE_DELAY).pipe(ignoreElements());
    return this.run(item, () => download().pipe(take(1), concatWith(rest)));
  }
}
