import { Directive, ElementRef, computed, inject, input, numberAttribute, untracked } from '@angular/core';

/**
 * Fades its element while it loads, and gives a loader beside it the parent to cover. At the top of an
 * `@if` or `@for` it has no parent yet: put an element around the two there.
 */
@Directive({
  selector: '[zelIsLoading]',
  // What can't be seen is neither read aloud nor reached by keys.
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
