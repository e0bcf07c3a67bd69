import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { ErrorFeebackIconComponent } from '../error-feedback-icon/error-feedback-icon.component';
import { SuccessFeebackIconComponent } from '../success-feedback-icon/success-feedback-icon.component';

/** All that a dialog shows which only tells how something ended. What stands in it takes the place of "Chiudi". */
@Component({
  selector: 'zel-notice',
  imports: [ErrorFeebackIconComponent, MatButton, MatDialogModule, SuccessFeebackIconComponent],
  template: `
    <mat-dialog-content>
      @if (succeeded()) {
        <zel-success-feedback-icon [header]="header()" [message]="message()" />
      } @else {
        <zel-error-feedback-icon [header]="header()" [message]="message()" />
      }
      <ng-content>
        <button matButton type="button" (click)="dialogRef.close()">Chiudi</button>
      </ng-content>
    </mat-dialog-content>
  `,
  styleUrl: '../feedback-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoticeComponent {
  readonly header = input.required<string>();
  readonly message = input.required<string>();
  readonly succeeded = input(false, { transform: booleanAttribute });

  protected readonly dialogRef = inject(MatDialogRef);
}
