import {
  CdkVirtualScrollViewport,
  VIRTUAL_SCROLL_STRATEGY,
  VirtualScrollStrategy,
} from '@angular/cdk/scrolling';
import {
  Directive,
  Injector,
  OnChanges,
  afterNextRender,
  forwardRef,
  inject,
  input,
  numberAttribute,
} from '@angular/core';
import { Subject, distinctUntilChanged } from 'rxjs';

/** Items drawn on each side of the one in the middle: a fling must not outrun them. */
const REACH = 6;

/** Items of one width, of which every one can reach the middle of the viewport, the first and last included. */
export class QorCenteredFixedSizeVirtualScrollStrategy implements VirtualScrollStrategy {
  private readonly centered = new Subject<number>();
  /** Index of the item in the middle. */
  readonly scrolledIndexChange = this.centered.pipe(distinctUntilChanged());

  private viewport?: CdkVirtualScrollViewport;
  private index = 0;
  private itemSize = 0;

  attach(viewport: CdkVirtualScrollViewport): void {
    this.viewport = viewport;
    this.onDataLengthChanged();
  }

  detach(): void {
    this.centered.complete();
    this.viewport = undefined;
  }

  /** Gives the index to scroll to, once items of the new size are drawn, for the same one to stay in the middle. */
  updateItemSize(itemSize: number): number {
    const { index } = this;
    this.itemSize = itemSize;
    this.onDataLengthChanged();
    return index;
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
    const middle = Math.round(this.viewport.measureScrollOffset() / this.itemSize);
    this.index = Math.max(0, Math.min(middle, length - 1));
    const start = Math.max(0, this.index - REACH);
    this.viewport.setRenderedRange({ start, end: Math.min(length, this.index + REACH + 1) });
    this.viewport.setRenderedContentOffset(this.sidePadding(this.viewport) + start * this.itemSize);
    this.centered.next(this.index);
  }

  onContentRendered(): void {}
  onRenderedOffsetChanged(): void {}

  scrollToIndex(index: number, behavior: ScrollBehavior): void {
    this.viewport?.scrollToOffset(index * this.itemSize, behavior);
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

  private readonly injector = inject(Injector);

  ngOnChanges(): void {
    const index = this.scrollStrategy.updateItemSize(this.centeredItemSize());
    afterNextRender(() => this.scrollStrategy.scrollToIndex(index, 'instant'), { injector: this.injector });
  }
}
