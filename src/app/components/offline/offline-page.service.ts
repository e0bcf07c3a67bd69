import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';

/** Opens the offline page in the place of the one that failed: its address stays, and so does the way back. */
@Injectable({ providedIn: 'root' })
export class OfflinePage {
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  /** A page that was refused has lost its address: here it gets it back. */
  async open(address?: string): Promise<void> {
    await this.router.navigateByUrl('/offline', { skipLocationChange: true });
    if (address) {
      this.location.replaceState(address);
    }
  }
}
