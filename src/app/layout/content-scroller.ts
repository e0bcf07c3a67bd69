import { ViewportScroller } from '@angular/common';

/**
 * For the router, which shows a new page from its top and an earlier one where it was left: here the
 * frame's content scrolls, not the window.
 */
export class ContentScroller implements ViewportScroller {
  getScrollPosition(): [number, number] {
    const { scrollLeft = 0, scrollTop = 0 } = this.content ?? {};
    return [scrollLeft, scrollTop];
  }

  scrollToPosition([left, top]: [number, number]): void {
    this.content?.scrollTo({ left, top, behavior: 'instant' });
  }

  scrollToAnchor(): void {}
  setOffset(): void {}
  setHistoryScrollRestoration(): void {}

  private get content(): HTMLElement | null {
    return document.getElementById('router-container');
  }
}
