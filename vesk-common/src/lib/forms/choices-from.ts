import { Observable, OperatorFunction, concat, map, of, switchMap } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import { keepAsking } from '@vesk-common/http/keep-asking';

/** Choices that follow from a value. Until they come, those for the value before say nothing. */
export function choicesFrom<V, R>(
  lookUp: (value: V) => Observable<readonly R[] | null>,
  toItem: (row: R) => QorListItem,
): OperatorFunction<V, readonly QorListItem[] | null> {
  return switchMap((value) =>
    concat(of(null), keepAsking(lookUp(value)).pipe(map((rows) => (rows ?? []).map(toItem)))),
  );
}
