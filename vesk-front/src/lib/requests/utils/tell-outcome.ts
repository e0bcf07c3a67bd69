import { MatDialog } from '@angular/material/dialog';
import {
  ERROR_FEEDBACK_DIALOG_WIDTH,
  ErrorFeedbackDialogComponent,
} from '@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component';
import {
  SUCCESS_FEEDBACK_DIALOG_WIDTH,
  SuccessFeedbackDialogComponent,
} from '@vesk-common/feedback/components/success-feedback-dialog/success-feedback-dialog.component';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';

/** Shows the outcome of a request in a dialog, because its form is closed or has no room for it. */
export function tellOutcome(dialogs: MatDialog, outcome: FeedbackDialogData): void {
  const isDone = outcome.mark === 'success';
  dialogs.open<unknown>(isDone ? SuccessFeedbackDialogComponent : ErrorFeedbackDialogComponent, {
    ...NOTICE_DIALOG,
    width: isDone ? SUCCESS_FEEDBACK_DIALOG_WIDTH : ERROR_FEEDBACK_DIALOG_WIDTH,
    data: outcome,
  });
}
