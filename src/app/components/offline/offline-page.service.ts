import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';

/** Where a page was to stand in the history. */
export interface HistoryPlace {
  url: string;
  state: object;
  /** After the page before, not in its place. */
  isNew: boolean;
}

/** Opens the offline page in the place of the one that failed: its address stays, and so does the way back. */
@Injectable({ providedIn: 'root' })
export class OfflinePage {
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  /** A page that was refused never had its place: here it gets it. */
  async open(refused?: HistoryPlace): Promise<void> {
    if (refused) {
      const { url, state, isNew } = refused;
      this.location[isNew ? 'go' : 'replaceState'](url, '', state);
    }
    // Afterwards, so that what was taken out of the address goes once more.
    await this.router.navigateByUrl('/offline', { skipLocationChange: true });
  }
}
