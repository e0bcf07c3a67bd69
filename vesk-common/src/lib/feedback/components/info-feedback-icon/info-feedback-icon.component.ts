import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatDialogTitle } from '@angular/material/dialog';
import { FeedbackMark } from '../feedback-mark';

/** Shows a message that is neither a success nor a failure. In a dialog its heading is the title. */
@Component({
  selector: 'zel-info-feedback-icon',
  imports: [MatDialogTitle],
  template: `
    <div class="vesk-info-feedback-icon">
      <svg class="feedback-figure" viewBox="0 0 100 100" aria-hidden="true">
        <circle class="dalo-svg-fill-primary" cx="50" cy="50" r="50" />
        <path pathLength="1" d="M50 26 V32" />
        <path pathLength="1" d="M50 42 V74" />
      </svg>
      <h2 mat-dialog-title tabindex="-1">{{ header() }}</h2>
      <p [attr.data-label]="header()">{{ message() }}</p>
    </div>
  `,
  styleUrl: '../feedback-mark.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoFeedbackIconComponent extends FeedbackMark {}
