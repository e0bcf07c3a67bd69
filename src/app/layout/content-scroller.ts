import { ViewportScroller } from '@angular/common';

/** The widgets of a page come one after the other: so long it may take until the page is high enough again. */
const FRAMES = 20;

/**
 * For the router, which shows a new page from its top and an earlier one where it was left: here the
 * frame's content scrolls, not the window.
 */
export class ContentScroller implements ViewportScroller {
  getScrollPosition(): [number, number] {
    const { scrollLeft = 0, scrollTop = 0 } = this.content ?? {};
    return [scrollLeft, scrollTop];
  }

  scrollToPosition(position: [number, number]): void {
    this.scroll(position, FRAMES);
  }

  scrollToAnchor(): void {}
  setOffset(): void {}
  setHistoryScrollRestoration(): void {}

  private scroll([left, top]: [number, number], frames: number): void {
    this.content?.scrollTo({ left, top, behavior: 'instant' });
    if (frames && this.getScrollPosition()[1] < Math.floor(top)) {
      requestAnimationFrame(() => this.scroll([left, top], frames - 1));
    }
  }

  private get content(): HTMLElement | null {
    return document.getElementById('router-container');
  }
}
