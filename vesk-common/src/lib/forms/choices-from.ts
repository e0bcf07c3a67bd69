import { Observable, OperatorFunction, map, switchMap } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import { loadChoices } from '@vesk-common/http/retry-until-loaded';

/** Loads the choices for each new value. Emits null while they are loading, and undefined if that has failed. */
export function choicesFrom<V, R>(
  lookUp: (value: V) => Observable<readonly R[] | null>,
  toItem: (row: R) => QorListItem,
): OperatorFunction<V, readonly QorListItem[] | null | undefined> {
  return switchMap((value) => loadChoices(lookUp(value).pipe(map((rows) => (rows ?? []).map(toItem)))));
}
