import { Injectable } from '@angular/core';
import { MonoTypeOperatorFunction, Observable, Subject, map, merge, share } from 'rxjs';
import { callFor } from '@qor/http/asker';
import { pageRestored$ } from '@vesk-common/page/page-restored';

/** The kinds of records that customers change, each named as the field of GraphQL queries that gives it. */
export type ChangingRecords =
  'contatti' | 'creditcard' | 'fatture' | 'letture' | 'movimenti' | 'previsioni' | 'sedi' | 'tickets';

/** What has changed on the server, or may have: whoever has loaded some asks again. */
@Injectable({ providedIn: 'root' })
export class ChangedRecords {
  private readonly told = new Subject<readonly ChangingRecords[]>();

  /** Nothing stands for every kind: a page that the browser has kept shows what was there when it was left. */
  readonly kinds$: Observable<readonly string[] | undefined> = merge(
    this.told,
    pageRestored$.pipe(map(() => undefined)),
  ).pipe(share());

  tell(kinds: readonly ChangingRecords[]): void {
    this.told.next(kinds);
  }
}

/** Names what a call answers with. GraphQL queries name it themselves. */
export function givesRecords<T>(...kinds: ChangingRecords[]): MonoTypeOperatorFunction<T> {
  return (answer) =>
    callFor((asker) => {
      kinds.forEach((kind) => asker?.kinds.add(kind));
      return answer;
    });
}
