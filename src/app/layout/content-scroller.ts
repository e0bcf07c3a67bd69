import { ViewportScroller } from '@angular/common';

/** Number of frames in which a page may become high enough to scroll, because its widgets load one after the other. */
const FRAMES = 20;

/**
 * Lets the router scroll a new page to its top, and an earlier page to its last position. The frame's content scrolls,
 * not the window.
 */
export class ContentScroller implements ViewportScroller {
  private nextFrame = 0;

  getScrollPosition(): [number, number] {
    const { scrollLeft = 0, scrollTop = 0 } = this.content ?? {};
    return [scrollLeft, scrollTop];
  }

  scrollToPosition(position: [number, number]): void {
    // The customer may have left the page that was waiting for this frame.
    cancelAnimationFrame(this.nextFrame);
    this.scroll(position, FRAMES);
  }

  scrollToAnchor(): void {}
  setOffset(): void {}
  setHistoryScrollRestoration(): void {}

  private scroll([left, top]: [number, number], frames: number): void {
    this.content?.scrollTo({ left, top, behavior: 'instant' });
    if (frames && this.getScrollPosition()[1] < Math.floor(top)) {
      this.nextFrame = requestAnimationFrame(() => this.scroll([left, top], frames - 1));
    }
  }

  private get content(): HTMLElement | null {
    return document.getElementById('router-container');
  }
}
