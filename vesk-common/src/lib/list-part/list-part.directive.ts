import { DestroyRef, Directive, ElementRef, inject, input, linkedSignal, signal } from '@angular/core';

const PART = 25;

/** A long list, to be drawn in parts. */
export function inParts<T>(rows: readonly T[]): (readonly T[])[] {
  return Array.from({ length: Math.ceil(rows.length / PART) }, (_, part) =>
    rows.slice(part * PART, (part + 1) * PART),
  );
}

/** Rows are drawn this far ahead of a scroll, of the window or, where the browser can, of what is in it. */
const AHEAD = { rootMargin: '400px', scrollMargin: '400px' } as IntersectionObserverInit;

/**
 * Some rows of a long list, each as high as its text. They are in the page only while they are near what is seen;
 * their room always is.
 */
@Directive({
  selector: '[zelListPart]',
  exportAs: 'zelListPart',
  host: { '[style.height]': 'isNear() ? null : height()' },
})
export class ListPartDirective {
  /** How many rows there are. */
  readonly zelListPart = input.required<number>();

  /** Of a usual row, in `rem`. */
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
