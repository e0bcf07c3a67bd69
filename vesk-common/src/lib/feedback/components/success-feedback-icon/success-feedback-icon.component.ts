import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatDialogTitle } from '@angular/material/dialog';
import { FeedbackMark } from '../feedback-mark';

/** Shows that something has succeeded. In a dialog its heading is the title. */
@Component({
  selector: 'zel-success-feedback-icon',
  imports: [MatDialogTitle],
  template: `
    <div class="vesk-success-feedback-icon">
      <svg class="feedback-figure" viewBox="0 0 100 100" aria-hidden="true">
        <circle class="dalo-svg-fill-success" cx="50" cy="50" r="50" />
        <path pathLength="1" d="M23.84 50 L41.28 67.44 L76.16 32.56" />
      </svg>
      <h2 mat-dialog-title tabindex="-1">{{ header() }}</h2>
      <p [attr.data-label]="header()">{{ message() }}</p>
    </div>
  `,
  styleUrl: '../feedback-mark.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SuccessFeebackIconComponent extends FeedbackMark {}
