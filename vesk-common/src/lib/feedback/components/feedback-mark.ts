import { Directive, input } from '@angular/core';

/** What the marks have in common: the heading and the sentence under their figure. */
@Directive()
export abstract class FeedbackMark {
  readonly header = input<string | null>();
  readonly message = input<string | null>();
}
