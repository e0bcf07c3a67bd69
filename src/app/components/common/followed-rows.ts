import { DataSource } from '@angular/cdk/collections';
import { computed } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Observable } from 'rxjs';
import { Loaded } from '@vesk-common/loading/loaded';
import { Followed } from '@vesk-common/loading/follow-selection';
import { ItemRows } from './item-rows';

/** The rows of a virtual list that come all at once. */
export class FollowedRows<T> extends DataSource<T> implements ItemRows<T> {
  private readonly all = toObservable(computed(() => this.rows.value() ?? []));

  readonly size = computed(() => this.rows.value()?.length ?? 0);
  readonly isLoading = this.rows.isLoading;
  readonly hasFailed = computed(() => this.rows.hasFailed() || this.others.hasFailed());

  constructor(
    private readonly rows: Followed<readonly T[]>,
    /** Further rows, whose failure is told below those that are there. */
    private readonly others: Loaded,
  ) {
    super();
  }

  connect(): Observable<readonly T[]> {
    return this.all;
  }

  disconnect(): void {}

  reload(): void {
    this.rows.reload();
  }
}
