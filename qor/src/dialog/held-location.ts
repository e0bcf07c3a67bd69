import { LocationChangeListener, PathLocationStrategy } from '@angular/common';
import { Injectable } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';

let holds = 0;

/** Keeps the page where it is until the function that it returns is called, once. */
export function holdPage(): () => void {
  holds++;
  return () => holds--;
}

/** The Escape that a step back presses. */
class StepBack extends KeyboardEvent {
  constructor() {
    super('keydown', { key: 'Escape', keyCode: 27, bubbles: true });
  }
}

/** For a dialog that Escape and a tap beside it must leave open: a step back closes it as its own button does. */
export function closeOnStepBack(dialog: MatDialogRef<unknown>): void {
  dialog.keydownEvents().subscribe((event) => {
    if (event instanceof StepBack) {
      dialog.close();
    }
  });
}

/**
 * A step back closes the dialog or menu that stands over the page, and nothing while a page is held. Either way it is
 * taken again the other way, and the router doesn't hear of it.
 */
@Injectable()
export class HeldLocationStrategy extends PathLocationStrategy {
  private isAway = false;

  override onPopState(listener: LocationChangeListener): void {
    super.onPopState((event) => {
      const isCovered = Boolean(document.querySelector('.cdk-overlay-backdrop-showing'));
      if (!holds && !isCovered && !this.isAway) {
        listener(event);
      } else if (event.type === 'popstate') {
        this.isAway = !this.isAway;
        if (this.isAway) {
          this.forward();
          if (!holds) {
            // It closes the topmost of what floats, unless that must be answered.
            document.body.dispatchEvent(new StepBack());
          }
        }
      }
    });
  }
}
