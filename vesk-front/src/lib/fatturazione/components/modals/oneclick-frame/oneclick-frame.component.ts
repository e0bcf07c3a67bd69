import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';

/** Layout of a question about the card of a payment. The dialog closes with the form's value if it is confirmed. */
@Component({
  selector: 'zel-oneclick-frame',
  imports: [MatButton, MatDialogModule, MatIcon, MatIconButton, ReactiveFormsModule],
  template: `
    <form [formGroup]="form()" (ngSubmit)="confirm()">
      <h2 mat-dialog-title>{{ header() }}</h2>
      <button class="vesk-dialog-close" matIconButton type="button" aria-label="Chiudi" (click)="cancel()">
        <mat-icon fontSet="material-icons-round">close</mat-icon>
      </button>
      <mat-dialog-content><ng-content /></mat-dialog-content>
      <mat-dialog-actions align="end">
        <button matButton type="button" (click)="cancel()">Annulla</button>
        <button matButton="filled" type="submit" [disabled]="form().invalid">Prosegui</button>
      </mat-dialog-actions>
    </form>
  `,
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OneclickFrameComponent {
  readonly header = input.required<string>();
  readonly form = input.required<FormGroup>();

  private readonly dialogRef = inject(MatDialogRef);

  confirm(): void {
    this.dialogRef.close({ confirmed: true, ...this.form().value });
  }

  cancel(): void {
    this.dialogRef.close({ confirmed: false });
  }
}
