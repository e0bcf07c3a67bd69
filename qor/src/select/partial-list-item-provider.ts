import { Observable, map, of, tap } from 'rxjs';
import { QorListItem, choiceKey } from './list-item';

/** A list too long to fetch: the server looks up what is typed, and the choices of values that are held already. */
export class PartialListItemProvider {
  private readonly known = new Map<unknown, QorListItem>();

  constructor(
    /** Null says that they are on their way, undefined that they could not be had so far. */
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
