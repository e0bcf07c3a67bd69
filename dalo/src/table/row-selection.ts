import { linkedSignal } from '@angular/core';

interface Offered<T> {
  rows: readonly T[];
  /**
   * Rows that are chosen when a new list arrives. If there are none, earlier choices stay, as far as their rows are
   * still there.
   */
  chosen: readonly T[];
  /** How many rows can be chosen. Any number if it is 0 or missing. */
  limit?: number | null;
}

/** The rows that the customer has chosen in a table whose rows may change. */
export class RowSelection<T> {
  readonly rows = linkedSignal<Offered<T>, readonly T[]>({
    source: this.offered,
    computation: ({ rows, chosen, limit }, previous) => {
      const present = new Set(rows);
      const isNew = previous?.source.rows !== rows || previous.source.chosen !== chosen;
      const selection = isNew && chosen.length > 0 ? chosen : (previous?.value ?? []);
      return selection.filter((row) => present.has(row)).slice(0, limit || Infinity);
    },
    equal: (a, b) => a.length === b.length && a.every((row, index) => row === b[index]),
  });

  constructor(private readonly offered: () => Offered<T>) {}

  has(row: T): boolean {
    return this.rows().includes(row);
  }

  isFull(): boolean {
    return this.rows().length >= this.limit();
  }

  hasAll(rows: readonly T[]): boolean {
    return rows.length > 0 && rows.every((row) => this.has(row));
  }

  toggle(row: T): void {
    this.choose(this.has(row) ? this.rows().filter((chosen) => chosen !== row) : [...this.rows(), row]);
  }

  /** Adds these rows up to the limit. If none can be added, removes them all. */
  toggleAll(rows: readonly T[]): void {
    const added = this.isFull() ? [] : rows.filter((row) => !this.has(row));
    this.choose(
      added.length > 0 ? [...this.rows(), ...added] : this.rows().filter((row) => !rows.includes(row)),
    );
  }

  clear(): void {
    this.rows.set([]);
  }

  private choose(rows: readonly T[]): void {
    this.rows.set(rows.slice(0, this.limit()));
  }

  private limit(): number {
    return this.offered().limit || Infinity;
  }
}
