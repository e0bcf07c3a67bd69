import { Injectable } from '@angular/core';
import { Observable, Subject, filter, fromEvent, map, merge, share } from 'rxjs';

/**
 * Kinds of records that have changed on the server, or may have: whoever has loaded some asks again. A kind is named as
 * the field of GraphQL queries that gives it.
 */
@Injectable({ providedIn: 'root' })
export class ChangedRecords {
  private readonly told = new Subject<readonly string[]>();

  /** Nothing stands for every kind: a page that the browser has kept shows what was there when it was left. */
  readonly kinds$: Observable<readonly string[] | undefined> = merge(
    this.told,
    fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
      filter(({ persisted }) => persisted),
      map(() => undefined),
    ),
  ).pipe(share());

  tell(kinds: readonly string[]): void {
    this.told.next(kinds);
  }
}
