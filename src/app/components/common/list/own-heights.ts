import { CdkVirtualScrollViewport, VirtualScrollStrategy } from '@angular/cdk/scrolling';
import { EMPTY } from 'rxjs';

/** How far around what is seen rows are drawn, in pixels: at least, and whenever it is too little. */
const LEAST = 500;
const AHEAD = 1000;

/**
 * Draws the rows of a virtual list near what is seen, each as high as its text. Rows that were never drawn count as
 * usual ones. They tell their place with `aria-posinset`.
 */
export class OwnHeights implements VirtualScrollStrategy {
  readonly scrolledIndexChange = EMPTY;

  private viewport?: CdkVirtualScrollViewport;
  private readonly heights: number[] = [];

  constructor(private readonly usualHeight: () => number) {}

  attach(viewport: CdkVirtualScrollViewport): void {
    this.viewport = viewport;
    this.draw();
  }

  detach(): void {
    this.viewport = undefined;
  }

  onContentScrolled(): void {
    this.draw();
  }

  onDataLengthChanged(): void {
    this.draw();
  }

  onContentRendered(): void {
    this.draw();
  }

  onRenderedOffsetChanged(): void {
    // Only this class moves them.
  }

  scrollToIndex(index: number, behavior: ScrollBehavior): void {
    this.viewport?.scrollToOffset(this.tops(index)[index], behavior);
  }

  private draw(): void {
    const { viewport } = this;
    if (!viewport) {
      return;
    }
    this.measure(viewport);
    const count = viewport.getDataLength();
    const tops = this.tops(count);
    const top = viewport.measureScrollOffset();
    const rowsWithin = (distance: number) => ({
      start: rowAt(tops, top - distance),
      end: Math.min(count, rowAt(tops, top + viewport.getViewportSize() + distance) + 1),
    });
    const drawn = viewport.getRenderedRange();
    const { start, end } = rowsWithin(LEAST);
    const isEnough = drawn.start <= start && drawn.end >= end && drawn.end <= count;
    const range = isEnough ? drawn : rowsWithin(AHEAD);
    viewport.setTotalContentSize(tops[count]);
    viewport.setRenderedRange(range);
    viewport.setRenderedContentOffset(tops[range.start]);
  }

  /** What is seen stays in its place where rows above turn out higher or lower, as on a phone that was turned. */
  private measure(viewport: CdkVirtualScrollViewport): void {
    const scrolled = viewport.measureScrollOffset();
    const tops = this.tops(viewport.getDataLength());
    const first = rowAt(tops, scrolled);
    for (const row of viewport.elementRef.nativeElement.querySelectorAll('[aria-posinset]')) {
      const height = parseFloat(getComputedStyle(row).height);
      if (height) {
        this.heights[Number(row.getAttribute('aria-posinset')) - 1] = height;
      }
    }
    const moved = this.tops(first)[first] - tops[first];
    if (moved) {
      viewport.scrollToOffset(scrolled + moved, 'instant');
    }
  }

  /** Where each row begins, and where the last one ends. */
  private tops(count: number): number[] {
    const tops = [0];
    for (let row = 0; row < count; row++) {
      tops.push(tops[row] + (this.heights[row] ?? this.usualHeight()));
    }
    return tops;
  }
}

function rowAt(tops: readonly number[], place: number): number {
  const next = tops.findIndex((top) => top > Math.max(0, place));
  return (next < 0 ? tops.length : next) - 1;
}
