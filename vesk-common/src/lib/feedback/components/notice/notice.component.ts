import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { OutcomeMarkComponent } from '../outcome-mark/outcome-mark.component';

/** All that a dialog shows which only tells how something ended. What stands in it takes the place of "Chiudi". */
@Component({
  selector: 'zel-notice',
  imports: [MatButton, MatDialogModule, OutcomeMarkComponent],
  template: `
    <mat-dialog-content>
      <zel-outcome-mark
        [of]="{
          header: header(),
          message: message(),
          mark: succeeded() ? 'success' : unsure() ? 'info' : 'error',
        }"
      />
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
  /** Nobody knows how it ended, or nothing has. */
  readonly unsure = input(false, { transform: booleanAttribute });

  protected readonly dialogRef = inject(MatDialogRef);
}
