import { CdkVirtualScrollViewport, VirtualScrollStrategy } from '@angular/cdk/scrolling';
import { EMPTY } from 'rxjs';

/** Rows are drawn again when less than this is drawn above or below the visible part, in pixels. */
const MIN_DISTANCE = 500;
/** Rows up to this distance are drawn then, in pixels. */
const DISTANCE = 1000;

/**
 * Draws the rows of a virtual list near the visible part, each as high as its text. Rows count with the usual height
 * until they are drawn. Each row has to tell its position with `aria-posinset`.
 */
export class VariableHeightScroll implements VirtualScrollStrategy {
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
    // Only this class changes the offset.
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
    const { start, end } = rowsWithin(MIN_DISTANCE);
    const isEnough = drawn.start <= start && drawn.end >= end && drawn.end <= count;
    const range = isEnough ? drawn : rowsWithin(DISTANCE);
    viewport.setTotalContentSize(tops[count]);
    viewport.setRenderedRange(range);
    viewport.setRenderedContentOffset(tops[range.start]);
  }

  /** Reads the heights of drawn rows. Scrolls if rows above have changed, so that the visible rows stay in place. */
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

  /** The offset at which each row begins, and at which the last one ends. */
  private tops(count: number): number[] {
    const tops = [0];
    for (let row = 0; row < count; row++) {
      tops.push(tops[row] + (this.heights[row] ?? this.usualHeight()));
    }
    return tops;
  }
}

function rowAt(tops: readonly number[], offset: number): number {
  const next = tops.findIndex((top) => top > Math.max(0, offset));
  return (next < 0 ? tops.length : next) - 1;
}
