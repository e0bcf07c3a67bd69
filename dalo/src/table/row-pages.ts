import { computed, linkedSignal } from '@angular/core';

/** The rows that a long table shows: one page, or the first rows, of which the customer can ask for more. */
export class RowPages<T> {
  /** 0 shows all rows at once. */
  readonly size = linkedSignal(() => this.startSize());
  readonly sizes = linkedSignal(() => this.offeredSizes());
  /**
   * Stays 0 in tables without page buttons, because earlier rows would be out of reach. Each new search begins on the
   * first page.
   */
  readonly index = linkedSignal<{ search: string; last: number }, number>({
    source: () => ({
      search: this.searchText(),
      last: this.canTurn() ? Math.max(0, Math.ceil(this.all().length / (this.size() || Infinity)) - 1) : 0,
    }),
    computation: ({ search, last }, previous) =>
      previous?.source.search === search ? Math.min(previous.value, last) : 0,
  });

  private readonly start = computed(() => this.index() * (this.size() || 0));
  private readonly end = computed(() => this.start() + (this.size() || Infinity));
  readonly rows = computed(() => this.all().slice(this.start(), this.end()));
  readonly hasMore = computed(() => this.end() < this.all().length);

  constructor(
    private readonly all: () => readonly T[],
    private readonly startSize: () => number,
    private readonly offeredSizes: () => readonly number[],
    private readonly canTurn: () => boolean,
    private readonly searchText: () => string,
  ) {}

  turn({ pageIndex, pageSize }: { pageIndex: number; pageSize: number }): void {
    this.size.set(pageSize);
    this.index.set(pageIndex);
  }

  /** Shows as many rows as the next size offered, or fifty more, from the first row on. */
  showMore(): void {
    const next = this.sizes().find((size) => size > this.size()) ?? this.size() + 50;
    this.sizes.update((sizes) => (sizes.includes(next) ? sizes : [...sizes, next]));
    this.turn({ pageIndex: 0, pageSize: next });
  }
}
