import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogContent } from '@angular/material/dialog';
import { ErrorFeebackIconComponent } from '../error-feedback-icon/error-feedback-icon.component';
import { FeedbackDialog } from '../feedback-dialog';
import { SuccessFeebackIconComponent } from '../success-feedback-icon/success-feedback-icon.component';

export const SUCCESS_FEEDBACK_DIALOG_WIDTH = '380px';

@Component({
  selector: 'zel-success-feedback-dialog',
  imports: [ErrorFeebackIconComponent, MatButton, MatDialogContent, SuccessFeebackIconComponent],
  templateUrl: '../feedback-dialog.html',
  styleUrl: '../feedback-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SuccessFeedbackDialogComponent extends FeedbackDialog {
  protected readonly succeeded = true;
}
