/*
 * A dialog for a successful result: the base class supplies the data and the closing, and this
 * class adds the default mark.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogContent } from '@angular/material/dialog';
import { FeedbackDialogData } from '../../models';
import { FeedbackDialog } from '../feedback-dialog';
import { OutcomeMarkComponent } from '../outcome-mark/outcome-mark.component';

export const SUCCESS_FEEDBACK_DIALOG_WIDTH = '380px';

@Component({
  selector: 'zel-success-feedback-dialog',
  imports: [MatButton, MatDialogContent, OutcomeMarkComponent],
  templateUrl: '../feedback-dialog.html',
  styleUrl: '../feedback-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SuccessFeedbackDialogComponent extends FeedbackDialog {
  /**
   * The data is spread last, so its own `mark` wins. The base class has already set `data` when
   * this runs.
   */
  protected readonly outcome: FeedbackDialogData = { mark: 'success', ...this.data };
}
