import { Observable, map, of, tap } from 'rxjs';
import type { QorListItem } from './list-item';

/** A list too long to fetch: the server looks up what is typed, and the choices of values that are held already. */
export class PartialListItemProvider {
  private readonly known = new Map<unknown, QorListItem>();
  private readonly asked = new Set<unknown>();

  constructor(
    /** Null says that they are on their way, undefined that they could not be had so far. */
    private readonly byValues: (
      values: readonly unknown[],
    ) => Observable<readonly QorListItem[] | null | undefined>,
    private readonly bySearch: (typed: string) => Observable<readonly QorListItem[]>,
  ) {}

  findByValues(values: readonly unknown[]): Observable<readonly QorListItem[] | null | undefined> {
    const unknown = values.filter((value) => !this.known.has(value));
    const answer = unknown.length ? this.remember(this.byValues(unknown)) : of([]);
    return answer.pipe(
      map((found) => {
        if (!found) {
          return found;
        }
        unknown.forEach((value) => this.asked.add(value));
        return values.flatMap((value) => this.known.get(value) ?? []);
      }),
    );
  }

  /** The server was asked for it, and has no such choice. */
  lacks(value: unknown): boolean {
    return this.asked.has(value) && !this.known.has(value);
  }

  findBySearch(typed: string): Observable<readonly QorListItem[]> {
    return this.remember(this.bySearch(typed));
  }

  private remember<I extends readonly QorListItem[] | null | undefined>(items$: Observable<I>) {
    return items$.pipe(tap((items) => items?.forEach((item) => this.known.set(item.value, item))));
  }
}
