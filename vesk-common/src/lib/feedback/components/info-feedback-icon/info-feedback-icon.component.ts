import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatDialogTitle } from '@angular/material/dialog';
import { FeedbackMark } from '../feedback-mark';

/** Tells what is going on. Its heading names the dialog that it stands in. */
@Component({
  selector: 'zel-info-feedback-icon',
  imports: [MatDialogTitle],
  template: `
    <div class="vesk-info-feedback-icon">
      <div class="figure"></div>
      <h2 mat-dialog-title>{{ header() }}</h2>
      <p [attr.data-label]="header()">{{ message() }}</p>
    </div>
  `,
  styleUrl: '../feedback-mark.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoFeedbackIconComponent extends FeedbackMark {}
