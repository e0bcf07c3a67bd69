/*
 * Gathers the feedback marks and the dialogs built on them in one array, so that they can be taken
 * over together.
 */
import { ErrorFeedbackDialogComponent } from './components/error-feedback-dialog/error-feedback-dialog.component';
import { ErrorFeebackIconComponent } from './components/error-feedback-icon/error-feedback-icon.component';
import { InfoFeedbackIconComponent } from './components/info-feedback-icon/info-feedback-icon.component';
import { SuccessFeedbackDialogComponent } from './components/success-feedback-dialog/success-feedback-dialog.component';
import { SuccessFeebackIconComponent } from './components/success-feedback-icon/success-feedback-icon.component';

/**
 * The marks come from their own folders; `components` also holds classes of the same names
 * directly.
 */
export const exportable = [
  SuccessFeebackIconComponent,
  ErrorFeebackIconComponent,
  SuccessFeedbackDialogComponent,
  ErrorFeedbackDialogComponent,
  InfoFeedbackIconComponent,
];
