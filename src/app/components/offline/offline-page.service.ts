import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';

/** A page that could not be opened, with what its history entry would hold. */
export interface FailedPage {
  url: string;
  state: object;
  /** True adds a history entry; false replaces the current one. */
  addsEntry: boolean;
}

/** Shows the offline page at the address of the page that has failed, so that a reload tries that page again. */
@Injectable({ providedIn: 'root' })
export class OfflinePage {
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  /** Needs the failed page only if it was never opened, because then the browser doesn't show its address yet. */
  async open(failed?: FailedPage): Promise<void> {
    if (failed) {
      const { url, state, addsEntry } = failed;
      this.location[addsEntry ? 'go' : 'replaceState'](url, '', state);
    }
    // Comes last, because `AddressCleaner` takes tokens out of the address again when this navigation ends.
    await this.router.navigateByUrl('/offline', { skipLocationChange: true });
  }
}
