import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, take } from 'rxjs';

/** Removes tokens and used parameters from the address, because a reload or another person could use them again. */
@Injectable({ providedIn: 'root' })
export class AddressCleaner {
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  clean(tidy: () => void): void {
    tidy();
    // The router writes the old address again when the first page has opened.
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

  /** Removes the part after "#", in which links carry their actions. The state of the history entry stays. */
  cleanHash(): void {
    this.clean(() => this.location.replaceState(this.location.path(), '', this.location.getState()));
  }

  /** Gives the router the new address, because it returns to its last one when a page can't be opened. */
  private tellRouter(): void {
    const { queryParams, fragment } = this.router.parseUrl(this.location.path(true));
    const shown = this.router.lastSuccessfulNavigation()?.finalUrl;
    if (shown) {
      Object.assign(shown, { queryParams, fragment });
    }
  }
}
