import { Directive, ElementRef, afterNextRender, inject, input } from '@angular/core';

/** Base of the marks: the heading and the sentence under their icon. */
@Directive()
export abstract class FeedbackMark {
  readonly header = input<string | null>();
  readonly message = input<string | null>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // If the mark replaces a form, the focused button is gone. The heading gets the focus, so that screen readers read
    // it.
    afterNextRender(() => {
      if (document.activeElement === document.body) {
        host.querySelector('h2')?.focus();
      }
    });
  }
}
