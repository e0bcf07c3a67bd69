import { Directive, ElementRef, afterNextRender, inject, input } from '@angular/core';

/** What the marks have in common: the heading and the sentence under their figure. */
@Directive()
export abstract class FeedbackMark {
  readonly header = input<string | null>();
  readonly message = input<string | null>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Where it replaces a form, the button with the focus is gone. Who can't see it hears of the outcome.
    afterNextRender(() => {
      if (document.activeElement === document.body) {
        host.querySelector('h2')?.focus();
      }
    });
  }
}
