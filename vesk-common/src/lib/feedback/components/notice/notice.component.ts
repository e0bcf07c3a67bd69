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

/** The content of a dialog that only shows a result. What is put into it replaces the button "Chiudi". */
@Component({
  selector: 'zel-notice',
  imports: [MatButton, MatDialogModule, OutcomeMarkComponent],
  template: `
    <mat-dialog-content>
      <zel-outcome-mark [of]="feedback()" />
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
  /** The result is unknown, or the operation hasn't ended yet. */
  readonly unsure = input(false, { transform: booleanAttribute });

  /** The failure of a call. If no answer came, the dialog says that instead of `message`. */
  readonly failure = input<unknown>();

  protected readonly feedback = computed<FeedbackDialogData>(() =>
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
