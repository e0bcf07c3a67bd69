import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, take } from 'rxjs';

/** Takes out of the address what must not be read again: not after a reload, nor by anybody who finds it. */
@Injectable({ providedIn: 'root' })
export class AddressCleaner {
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  clean(tidy: () => void): void {
    tidy();
    // While the first page is still on its way, the router writes the address anew.
    if (!this.router.navigated) {
      this.router.events
        .pipe(
          filter((event) => event instanceof NavigationEnd),
          take(1),
        )
        .subscribe(() => this.clean(tidy));
    }
    this.tellRouter();
  }

  /** What a link asked for. What the router keeps with the entry of the history stays there. */
  cleanHash(): void {
    this.clean(() => this.location.replaceState(this.location.path(), '', this.location.getState()));
  }

  /** It goes back to the address that it knows whenever a page can't be opened. */
  private tellRouter(): void {
    const { queryParams, fragment } = this.router.parseUrl(this.location.path(true));
    const shown = this.router.lastSuccessfulNavigation()?.finalUrl;
    if (shown) {
      Object.assign(shown, { queryParams, fragment });
    }
  }
}
