import { DestroyRef, Directive, ElementRef, inject, input, linkedSignal, signal } from '@angular/core';

const ROWS_PER_PART = 25;

/** Splits a long list into parts for `zelListPart`. */
export function splitRows<T>(rows: readonly T[]): (readonly T[])[] {
  return Array.from({ length: Math.ceil(rows.length / ROWS_PER_PART) }, (_, part) =>
    rows.slice(part * ROWS_PER_PART, (part + 1) * ROWS_PER_PART),
  );
}

/** Rows are drawn this far outside the visible part. Some browsers ignore `scrollMargin`, for elements that scroll. */
const AHEAD = { rootMargin: '400px', scrollMargin: '400px' } as IntersectionObserverInit;

/**
 * Some rows of a long list, which may have different heights. They are drawn only near the visible part. Elsewhere an
 * empty space of the same height replaces them.
 */
@Directive({
  selector: '[zelListPart]',
  exportAs: 'zelListPart',
  host: { '[style.height]': 'isNear() ? null : height()' },
})
export class ListPartDirective {
  /** The number of rows in this part. */
  readonly zelListPart = input.required<number>();

  /** The usual height of a row, in `rem`. */
  readonly rowHeight = input(3);

  readonly isNear = signal(false);
  protected readonly height = linkedSignal(() => `${this.zelListPart() * this.rowHeight()}rem`);

  constructor() {
    const observer = new IntersectionObserver((changes) => {
      const { isIntersecting, boundingClientRect } = changes[changes.length - 1];
      if (boundingClientRect.height) {
        this.height.set(`${boundingClientRect.height}px`);
      }
      this.isNear.set(isIntersecting);
    }, AHEAD);
    observer.observe(inject<ElementRef<Element>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
