import { LocationChangeListener, PathLocationStrategy } from '@angular/common';
import { Injectable } from '@angular/core';

let holds = 0;

/** Keeps the page where it is until the function that it returns is called, once. */
export function holdPage(): () => void {
  holds++;
  return () => holds--;
}

/**
 * While a page is held, a step back is taken again the other way, and neither router nor dialogs hear of it: they
 * would leave at once.
 */
@Injectable()
export class HeldLocationStrategy extends PathLocationStrategy {
  private isAway = false;

  override onPopState(listener: LocationChangeListener): void {
    super.onPopState((event) => {
      if (!holds && !this.isAway) {
        listener(event);
      } else if (event.type === 'popstate') {
        this.isAway = !this.isAway;
        if (this.isAway) {
          this.forward();
        }
      }
    });
  }
}
