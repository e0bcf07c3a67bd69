import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { isUnanswered } from '@vesk-common/http/http-utils';
import { FeedbackDialogData } from '../../models';
import { OutcomeMarkComponent } from '../outcome-mark/outcome-mark.component';

const NO_ANSWER: FeedbackDialogData = {
  mark: 'info',
  header: 'Il server non risponde',
  message: 'Controlla la connessione e riprova.',
};

/** All that a dialog shows which only tells how something ended. What stands in it takes the place of "Chiudi". */
@Component({
  selector: 'zel-notice',
  imports: [MatButton, MatDialogModule, OutcomeMarkComponent],
  template: `
    <mat-dialog-content>
      <zel-outcome-mark [of]="told()" />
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

  /** What a call has ended with: where nobody has answered, that is told instead. */
  readonly failure = input<unknown>();

  protected readonly told = computed<FeedbackDialogData>(() =>
    isUnanswered(this.failure())
      ? NO_ANSWER
      : {
          header: this.header(),
          message: this.message(),
          mark: this.succeeded() ? 'success' : this.unsure() ? 'info' : 'error',
        },
  );
  protected readonly dialogRef = inject(MatDialogRef);
}
