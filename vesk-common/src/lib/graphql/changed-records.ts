import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { pageRestored$ } from '@vesk-common/page/page-restored';

/** Why the server's records may differ from what pages show: a write, or the browser has brought an old page back. */
type Change = 'write' | 'page restored';

/** Tells everything that shows records of the server that they may have changed. */
@Injectable({ providedIn: 'root' })
export class ChangedRecords {
  readonly changes$ = new Subject<Change>();
  /** Answers that were asked for under an earlier number are not used again. */
  version = 0;

  constructor() {
    pageRestored$.subscribe(() => this.emit('page restored'));
  }

  emit(change: Change = 'write'): void {
    this.dropAnswers();
    this.changes$.next(change);
  }

  dropAnswers(): void {
    this.version++;
  }
}
