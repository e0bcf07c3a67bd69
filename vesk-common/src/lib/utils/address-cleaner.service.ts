import { Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, take } from 'rxjs';

/**
 * Takes out of the address what must not be read again. While the first page is still on its way, the router
 * writes the address anew.
 */
@Injectable({ providedIn: 'root' })
export class AddressCleaner {
  private readonly router = inject(Router);

  clean(tidy: () => void): void {
    tidy();
    if (!this.router.navigated) {
      this.router.events
        .pipe(
          filter((event) => event instanceof NavigationEnd),
          take(1),
        )
        .subscribe(tidy);
    }
  }
}
