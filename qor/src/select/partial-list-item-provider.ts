import { Observable, map, of, tap } from 'rxjs';
import { QorListItem, choiceKey } from './list-item';

/**
 * For a list that is too long to load: the server searches it for a typed text, and finds the choices of known values.
 */
export class PartialListItemProvider {
  private readonly known = new Map<unknown, QorListItem>();

  constructor(
    /** Null means that the choices are loading, undefined that they have failed. */
    private readonly byValues: (
      values: readonly unknown[],
    ) => Observable<readonly QorListItem[] | null | undefined>,
    private readonly bySearch: (typed: string) => Observable<readonly QorListItem[]>,
  ) {}

  findByValues(values: readonly unknown[]): Observable<readonly QorListItem[] | null | undefined> {
    const find = (value: unknown) => this.known.get(choiceKey(value));
    const unknown = values.filter((value) => !find(value));
    const answer = unknown.length ? this.remember(this.byValues(unknown)) : of([]);
    return answer.pipe(map((found) => found && values.flatMap((value) => find(value) ?? [])));
  }

  findBySearch(typed: string): Observable<readonly QorListItem[]> {
    return this.remember(this.bySearch(typed));
  }

  private remember<I extends readonly QorListItem[] | null | undefined>(items$: Observable<I>) {
    return items$.pipe(tap((items) => items?.forEach((item) => this.known.set(choiceKey(item.value), item))));
  }
}
