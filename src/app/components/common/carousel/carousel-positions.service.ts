import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';

/** Remembers which card of each carousel was in the middle, for when the customer goes back to its page. */
@Injectable({ providedIn: 'root' })
export class CarouselPositions {
  private readonly router = inject(Router);
  private readonly indexes = new Map<string, number>();

  keep(carousel: string, index: number): void {
    this.indexes.set(carousel, index);
  }

  /** Gives 0 for the first card, unless the customer has gone back to the page. */
  restore(carousel: string): number {
    const navigation = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
    return navigation?.trigger === 'popstate' ? (this.indexes.get(carousel) ?? 0) : 0;
  }
}
