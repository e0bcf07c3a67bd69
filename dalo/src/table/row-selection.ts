import { linkedSignal } from '@angular/core';

interface Offered<T> {
  rows: readonly T[];
  /** Rows to choose from the start of each list; none: those chosen before stay, as far as they are still there. */
  chosen: readonly T[];
  /** The most rows that may be chosen at once; 0 or nothing: any number. */
  limit?: number | null;
}

/** The rows that a user has chosen from a list that may change meanwhile. */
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
    const others = this.rows().filter((other) => other !== row);
    this.choose(this.has(row) ? others : [...others, row]);
  }

  /** Chooses what is left of these rows, as far as the limit allows; when there is nothing left, none of them. */
  toggleAll(rows: readonly T[]): void {
    const left = this.isFull() ? [] : rows.filter((row) => !this.has(row));
    this.choose(
      left.length > 0 ? [...this.rows(), ...left] : this.rows().filter((row) => !rows.includes(row)),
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
