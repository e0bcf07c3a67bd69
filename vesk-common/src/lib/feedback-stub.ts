/*
 * Two marks reduced to a heading and a sentence, with no drawing. Both inputs start as empty
 * texts, so a mark without them still renders, with empty elements.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
@Component({
  selector: 'zel-success-feedback-icon',
  template: '<h2>{{header()}}</h2><p>{{message()}}</p>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SuccessFeebackIconComponent {
  readonly header = input('');
  readonly message = input('');
}
@Component({
  selector: 'zel-error-feedback-icon',
  template: '<h2>{{header()}}</h2><p>{{message()}}</p>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ErrorFeebackIconComponent {
  readonly header = input('');
  readonly message = input('');
}
