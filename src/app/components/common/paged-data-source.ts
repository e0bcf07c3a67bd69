import { CollectionViewer, DataSource } from '@angular/cdk/collections';
import { computed, effect, inject, signal, untracked } from '@angular/core';
import { BehaviorSubject, Observable, Subscription, first, map } from 'rxjs';
import { ChangedRecords } from '@vesk-common/graphql/changed-records';
import { injectLoadTracker } from '@vesk-common/loading/loaded';
import { ItemRows } from './item-rows';

/** Which rows of the whole list a page holds. */
export interface Page {
  first?: number;
  offset?: number;
}

interface PageState<T> {
  /** Undefined until the page is loaded. When it is loaded again, the old rows stay until new ones arrive. */
  rows?: readonly T[];
  hasFailed?: boolean;
}

/**
 * The rows of a component's virtual list, loaded page by page: the next page is loaded when the last row is drawn.
 * Without a page size, all rows are loaded at once. The list starts over when a signal that `load` reads changes.
 */
export class PagedDataSource<T> extends DataSource<T> implements ItemRows<T> {
  private readonly pages = signal<readonly PageState<T>[]>([]);
  private readonly rows = new BehaviorSubject<readonly T[]>([]);
  private readonly calls: Subscription[] = [];
  private readonly viewers = new Map<CollectionViewer, Subscription>();
  private readonly changes = inject(ChangedRecords);
  private readonly trackLoad = injectLoadTracker(
    () => this.size() > 0,
    () => this.readAgain(),
  );

  readonly size = signal(0);
  readonly isLoading = computed(
    () => this.pages().length === 0 || this.pages().some(({ rows, hasFailed }) => !rows && !hasFailed),
  );
  readonly hasFailed = computed(
    () => !this.isLoading() && this.pages().some(({ rows, hasFailed }) => !rows && hasFailed),
  );

  constructor(
    private readonly load: (page: Page) => Observable<readonly T[]>,
    private readonly pageSize: () => number | undefined = () => undefined,
  ) {
    super();
    effect((onCleanup) => {
      const firstRows = load(this.rangeOf(0));
      untracked(() => this.receive(0, firstRows));
      onCleanup(() => this.clear());
    });
  }

  connect(viewer: CollectionViewer): Observable<readonly T[]> {
    this.viewers.set(
      viewer,
      viewer.viewChange.subscribe(({ end }) => this.loadPageOf(end)),
    );
    return this.rows;
  }

  disconnect(viewer: CollectionViewer): void {
    this.viewers.get(viewer)?.unsubscribe();
    this.viewers.delete(viewer);
  }

  reload(): void {
    this.changes.dropAnswers();
    this.readAgain();
  }

  private readAgain(): void {
    this.pages().forEach((_, page) => this.receive(page, this.load(this.rangeOf(page))));
  }

  private loadPageOf(row: number): void {
    const page = Math.floor(row / (this.pageSize() ?? Infinity));
    if (page > 0 && page >= this.pages().length) {
      this.receive(page, this.load(this.rangeOf(page)));
    }
  }

  private rangeOf(page: number): Page {
    const first = this.pageSize();
    return first ? { first, offset: page * first } : {};
  }

  private receive(page: number, rows: Observable<readonly T[]>): void {
    this.calls[page]?.unsubscribe();
    this.change(page, { hasFailed: false });
    // An answer without a list is a failure.
    this.calls[page] = this.trackLoad(
      rows.pipe(
        first(),
        map((list) => [...list]),
      ),
    ).subscribe({
      next: (list) => this.change(page, { rows: list }),
      error: () => this.change(page, { hasFailed: true }),
    });
  }

  private change(page: number, change: PageState<T>): void {
    this.pages.update((pages) => Object.assign([...pages], { [page]: { ...pages[page], ...change } }));
    if (change.rows) {
      this.showAll();
    }
  }

  private clear(): void {
    this.calls.splice(0).forEach((call) => call.unsubscribe());
    this.pages.set([]);
    this.showAll();
  }

  private showAll(): void {
    this.rows.next(this.pages().flatMap(({ rows = [] }) => rows));
    this.size.set(this.rows.value.length);
  }
}
