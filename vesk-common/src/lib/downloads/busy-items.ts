import { signal } from '@angular/core';
import { EMPTY, Observable, concatWith, defer, finalize, ignoreElements, take, timer } from 'rxjs';

/** So that what ends at once can be seen, in milliseconds. */
const RELEASE_DELAY = 100;

/** What something happens to at the moment: one thing at a time. */
export class BusyItems<T> {
  private readonly items = signal<ReadonlySet<T>>(new Set());

  has(item: T): boolean {
    return this.items().has(item);
  }

  /** Nothing more is done to an item that is busy. */
  run<R>(item: T, task: () => Observable<R>): Observable<R> {
    return defer(() => {
      if (this.has(item)) {
        return EMPTY;
      }
      this.items.update((items) => new Set([...items, item]));
      return task().pipe(
        finalize(() => this.items.update((items) => new Set([...items].filter((one) => one !== item)))),
      );
    });
  }

  /** Its outcome is the first answer, told at once: only the item rests a little longer. */
  download<R>(item: T, download: () => Observable<R>): Observable<R> {
    const rest = timer(RELEASE_DELAY).pipe(ignoreElements());
    return this.run(item, () => download().pipe(take(1), concatWith(rest)));
  }
}
