import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatDialogTitle } from '@angular/material/dialog';
import { FeedbackMark } from '../feedback-mark';

/** Shows that something has failed. In a dialog its heading is the title. */
@Component({
  selector: 'zel-error-feedback-icon',
  imports: [MatDialogTitle],
  template: `
    <div class="vesk-error-feedback-icon">
      <svg class="feedback-figure" viewBox="0 0 100 100" aria-hidden="true">
        <circle class="dalo-svg-fill-danger" cx="50" cy="50" r="50" />
        <path pathLength="1" d="M32.56 32.56 L67.44 67.44" />
        <path class="from-end" pathLength="1" d="M32.56 67.44 L67.44 32.56" />
      </svg>
      <h2 mat-dialog-title tabindex="-1">{{ header() }}</h2>
      <p [attr.data-label]="header()">{{ message() }}</p>
    </div>
  `,
  styleUrl: '../feedback-mark.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ErrorFeebackIconComponent extends FeedbackMark {}
