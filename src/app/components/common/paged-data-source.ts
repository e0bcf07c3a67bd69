import { CollectionViewer, DataSource } from '@angular/cdk/collections';
import { computed, signal } from '@angular/core';
import { BehaviorSubject, Observable, Subscription, take } from 'rxjs';

/** Which rows of the whole list a page holds. */
export interface Page {
  first?: number;
  offset?: number;
}

/**
 * The rows of a virtual list, loaded page by page: the next one when the last loaded row is drawn. The first is
 * on its way from the start. Without a page size all rows come at once.
 */
export class PagedDataSource<T> extends DataSource<T> {
  private readonly rows = new BehaviorSubject<readonly T[]>([]);
  private readonly viewers = new Map<CollectionViewer, Subscription>();
  private readonly pages: T[][] = [];
  /** Pages that were asked for and not refused. */
  private asked = 0;

  /** Rows loaded so far. */
  readonly size = signal(0);
  readonly isLoading = signal(false);
  /** The server has answered, and there is nothing. Of a refused call nobody knows that. */
  readonly isEmpty = computed(() => this.hasAnswer() && this.size() === 0);
  private readonly hasAnswer = signal(false);

  constructor(
    private readonly load: (page: Page) => Observable<T[]>,
    private readonly pageSize?: number,
  ) {
    super();
    this.showPage(0);
  }

  connect(viewer: CollectionViewer): Observable<readonly T[]> {
    this.viewers.set(
      viewer,
      viewer.viewChange.subscribe(({ end }) =>
        this.showPage(this.pageSize ? Math.floor(end / this.pageSize) : 0),
      ),
    );
    return this.rows;
  }

  disconnect(viewer: CollectionViewer): void {
    this.viewers.get(viewer)?.unsubscribe();
    this.viewers.delete(viewer);
  }

  /** Asks again for the pages that are there. Until the answers come, and after a refusal, they stay. */
  refresh(): void {
    this.pages.forEach((_, page) => this.ask(page));
  }

  private showPage(page: number): void {
    if (page >= this.asked) {
      this.asked = page + 1;
      this.ask(page);
    }
  }

  private ask(page: number): void {
    const { pageSize } = this;
    this.isLoading.set(true);
    this.load(pageSize ? { first: pageSize, offset: page * pageSize } : {})
      .pipe(take(1))
      .subscribe({
        next: (rows) => {
          this.isLoading.set(false);
          this.hasAnswer.set(true);
          this.pages[page] = rows;
          this.rows.next(this.pages.flat());
          this.size.set(this.rows.value.length);
        },
        // The next scroll asks again.
        error: () => {
          this.isLoading.set(false);
          this.asked = this.pages.length;
        },
      });
  }
}
