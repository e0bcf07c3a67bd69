import {
  CdkVirtualScrollViewport,
  VIRTUAL_SCROLL_STRATEGY,
  VirtualScrollStrategy,
} from '@angular/cdk/scrolling';
import { Directive, OnChanges, forwardRef, input, numberAttribute } from '@angular/core';
import { Subject, distinctUntilChanged } from 'rxjs';

/** The number of items drawn on each side of the middle one. It is enough for a fast swipe. */
const ITEMS_PER_SIDE = 6;

/** For items of the same width. Each can be scrolled to the middle of the viewport, also the first and the last. */
export class QorCenteredFixedSizeVirtualScrollStrategy implements VirtualScrollStrategy {
  private readonly centered = new Subject<number>();
  /** Index of the item in the middle. */
  readonly scrolledIndexChange = this.centered.pipe(distinctUntilChanged());

  private viewport?: CdkVirtualScrollViewport;
  private itemSize = 0;
  private index = 0;
  /** Index to scroll to as soon as items are drawn there. */
  private nextIndex?: number;

  attach(viewport: CdkVirtualScrollViewport): void {
    this.viewport = viewport;
    this.onDataLengthChanged();
  }

  detach(): void {
    this.centered.complete();
    this.viewport = undefined;
  }

  /** Keeps the middle item when the customer turns the phone. */
  updateItemSize(itemSize: number): void {
    this.nextIndex ??= this.index;
    this.itemSize = itemSize;
    this.viewport?.checkViewportSize();
  }

  onDataLengthChanged(): void {
    if (this.viewport) {
      const length = this.viewport.getDataLength();
      this.viewport.setTotalContentSize(
        length && length * this.itemSize + 2 * this.sidePadding(this.viewport),
      );
      this.onContentScrolled();
    }
  }

  onContentScrolled(): void {
    if (!this.viewport || !this.itemSize) {
      return;
    }
    const length = this.viewport.getDataLength();
    const middle = this.nextIndex ?? Math.round(this.viewport.measureScrollOffset() / this.itemSize);
    this.index = Math.max(0, Math.min(middle, length - 1));
    const start = Math.max(0, this.index - ITEMS_PER_SIDE);
    this.viewport.setRenderedRange({ start, end: Math.min(length, this.index + ITEMS_PER_SIDE + 1) });
    this.viewport.setRenderedContentOffset(this.sidePadding(this.viewport) + start * this.itemSize);
    this.centered.next(this.index);
  }

  onContentRendered(): void {
    if (this.nextIndex !== undefined && this.viewport?.getDataLength()) {
      this.viewport.scrollToOffset(this.nextIndex * this.itemSize, 'instant');
      this.nextIndex = undefined;
    }
  }

  onRenderedOffsetChanged(): void {
    this.onContentRendered();
  }

  scrollToIndex(index: number, behavior: ScrollBehavior): void {
    if (this.viewport) {
      this.viewport.scrollToOffset(index * this.itemSize, behavior);
    } else {
      this.nextIndex = index;
    }
  }

  private sidePadding(viewport: CdkVirtualScrollViewport): number {
    return (viewport.getViewportSize() - this.itemSize) / 2;
  }
}

/** Lays out a horizontal virtual list whose current item stands in the middle. */
@Directive({
  selector: 'cdk-virtual-scroll-viewport[centeredItemSize]',
  providers: [
    {
      provide: VIRTUAL_SCROLL_STRATEGY,
      useFactory: ({ scrollStrategy }: QorCenteredFixedSizeVirtualScroll) => scrollStrategy,
      deps: [forwardRef(() => QorCenteredFixedSizeVirtualScroll)],
    },
  ],
})
export class QorCenteredFixedSizeVirtualScroll implements OnChanges {
  /** Width of every item in pixels. */
  readonly centeredItemSize = input.required({ transform: numberAttribute });

  readonly scrollStrategy = new QorCenteredFixedSizeVirtualScrollStrategy();

  ngOnChanges(): void {
    this.scrollStrategy.updateItemSize(this.centeredItemSize());
  }
}
