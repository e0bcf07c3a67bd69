import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';

/** Remembers which card of each carousel was in the middle, for the step back to its page. */
@Injectable({ providedIn: 'root' })
export class CarouselPlaces {
  private readonly router = inject(Router);
  private readonly places = new Map<string, number>();

  keep(carousel: string, index: number): void {
    this.places.set(carousel, index);
  }

  /** The first card, unless the customer has come back. */
  restore(carousel: string): number {
    const navigation = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
    return navigation?.trigger === 'popstate' ? (this.places.get(carousel) ?? 0) : 0;
  }
}
