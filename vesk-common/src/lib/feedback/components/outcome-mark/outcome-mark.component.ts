/*
 * Chooses between the success, info and error marks by the `mark` of the given result, and passes
 * its heading and sentence on to the chosen one. It ignores the links of the result.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FeedbackDialogData } from '../../models';
import { ErrorFeebackIconComponent } from '../error-feedback-icon/error-feedback-icon.component';
import { InfoFeedbackIconComponent } from '../info-feedback-icon/info-feedback-icon.component';
import { SuccessFeebackIconComponent } from '../success-feedback-icon/success-feedback-icon.component';

/** Shows a result with its mark. */
@Component({
  selector: 'zel-outcome-mark',
  imports: [ErrorFeebackIconComponent, InfoFeedbackIconComponent, SuccessFeebackIconComponent],
  template: `
    @let told = of();
    @switch (told.mark) {
      @case ('success') {
        <zel-success-feedback-icon [header]="told.header" [message]="told.message" />
      }
      @case ('info') {
        <zel-info-feedback-icon [header]="told.header" [message]="told.message" />
      }
      @default {
        <zel-error-feedback-icon [header]="told.header" [message]="told.message" />
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutcomeMarkComponent {
  /**
   * A result without a `mark` falls into the default case and shows as an error, so a caller with
   * another default has to fill it in first.
   */
  readonly of = input.required<FeedbackDialogData>();
}
