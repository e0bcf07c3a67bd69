import { LocationChangeListener, PathLocationStrategy } from '@angular/common';
import { Injectable } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';

let blocks = 0;

/** Blocks steps back until the returned function is called. Call it only once. */
export function blockStepsBack(): () => void {
  blocks++;
  return () => blocks--;
}

/** The Escape key that a step back sends to an open dialog. */
class StepBack extends KeyboardEvent {
  constructor() {
    super('keydown', { key: 'Escape', keyCode: 27, bubbles: true });
  }
}

/** Lets a step back close a dialog with `disableClose`, which Escape and a tap beside it leave open. */
export function closeOnStepBack(dialog: MatDialogRef<unknown>): void {
  dialog.keydownEvents().subscribe((event) => {
    if (event instanceof StepBack) {
      dialog.close();
    }
  });
}

/** True while a dialog or menu is open. */
export function isDialogOpen(): boolean {
  return Boolean(document.querySelector('.cdk-overlay-backdrop-showing'));
}

/** Closes the topmost dialog or menu, unless it ignores Escape or steps back are blocked. */
export function closeTopmost(): void {
  if (!blocks) {
    document.body.dispatchEvent(new StepBack());
  }
}

/**
 * While a dialog or menu is open, a step back closes it, and the page stays. While `blockStepsBack` blocks steps back,
 * it does nothing. In both cases this strategy steps forward again, and the router gets no event.
 */
@Injectable()
export class DialogLocationStrategy extends PathLocationStrategy {
  /** True until a step forward has undone the step back. */
  private isAway = false;

  override onPopState(listener: LocationChangeListener): void {
    super.onPopState((event) => {
      if (!blocks && !isDialogOpen() && !this.isAway) {
        listener(event);
      } else if (event.type === 'popstate') {
        this.isAway = !this.isAway;
        if (this.isAway) {
          this.forward();
          closeTopmost();
        }
      }
    });
  }
}
