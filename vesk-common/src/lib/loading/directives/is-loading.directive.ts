import { Directive, ElementRef, computed, inject, input, numberAttribute, untracked } from '@angular/core';

/**
 * Fades its element while it is loading, and lets a `zel-loader` beside it cover their parent. Directly in an `@if` or
 * `@for` the element has no parent yet: put another element around both.
 */
@Directive({
  selector: '[zelIsLoading]',
  // An invisible element must not be read aloud or get the focus.
  host: { '[style.opacity]': 'opacity()', '[inert]': 'opacity() === 0' },
})
export class IsLoadingDirective {
  readonly zelIsLoading = input<boolean | null>();
  readonly loadingOpacity = input(0, { transform: numberAttribute });

  protected readonly opacity = computed(() => (this.zelIsLoading() ? untracked(this.loadingOpacity) : 1));

  constructor() {
    const parent = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.parentElement;
    parent?.style.setProperty('position', 'relative');
  }
}
