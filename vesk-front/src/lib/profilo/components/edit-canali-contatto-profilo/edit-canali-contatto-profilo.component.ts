import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormRecord, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import { atLeastOne } from '../../models/at-least-one';
import { CanaliContattoDialogData, CanaliContattoDialogResult } from '../../models/canali-contatto';
import { userInfoHasChanged } from '../../models/user-info-has-changed';
import { EditPrivacyDialog } from '../edit-dialog';
import { SaveFailureComponent } from '../save-failure/save-failure.component';

/** The channels through which the customer wants to be reached. */
@Component({
  selector: 'zel-edit-canali-contatto-profilo, [zel-edit-canali-contatto-profilo]',
  imports: [MatButton, MatCheckbox, MatDialogModule, ReactiveFormsModule, SaveFailureComponent],
  template: `
    @if (stato() === states.error) {
      <mat-dialog-content><zel-save-failure (retry)="onRetryClick()" /></mat-dialog-content>
    } @else {
      <form [formGroup]="canaliContattoForm" (ngSubmit)="submit()">
        <h2 mat-dialog-title>Modifica preferenze canali di contatto</h2>
        <mat-dialog-content>
          @for (canale of data.canaliContatto; track canale.id) {
            <mat-checkbox [formControlName]="canale.id">{{ canale.description }}</mat-checkbox>
          }
        </mat-dialog-content>
        <mat-dialog-actions align="end">
          @if (isLoading()) {
            <button matButton type="button">…Sto modificando</button>
          } @else {
            <button matButton type="button" (click)="cancel()">Annulla</button>
            <button matButton="filled" type="submit">Modifica</button>
          }
        </mat-dialog-actions>
      </form>
    }
  `,
  styleUrl: './edit-canali-contatto-profilo.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditCanaliContattoProfiloComponent extends EditPrivacyDialog<CanaliContattoDialogResult> {
  protected readonly data = inject<CanaliContattoDialogData>(MAT_DIALOG_DATA);

  protected readonly canaliContattoForm = this.createForm();

  submit(): void {
    if (this.canaliContattoForm.invalid) {
      return;
    }
    const request = { preferenzeCanaliContatto: this.choice() };
    const { dataSet, save } = this.data;
    if (!this.isUnsure && !userInfoHasChanged(request, dataSet)) {
      this.dialogRef.close();
    } else if (!save) {
      this.dialogRef.close(request);
    } else {
      this.save(request);
    }
  }

  cancel(): void {
    this.dialogRef.close();
  }

  /** Without a choice all channels are ticked. */
  private createForm(): FormRecord<FormControl<boolean>> {
    const { dataSet, canaliContatto } = this.data;
    const choice = dataSet.preferenzeCanaliContatto;
    const isTicked = (id: unknown) => !choice || choice.split(',').includes(String(id));
    const boxes = canaliContatto.map(({ id }) => [id, new FormControl(isTicked(id), { nonNullable: true })]);
    return new FormRecord(Object.fromEntries(boxes), atLeastOne(Validators.requiredTrue));
  }

  private choice(): string {
    const { value } = this.canaliContattoForm;
    return this.data.canaliContatto
      .map(({ id }) => id)
      .filter((id) => value[id])
      .sort((one, other) => Number(one) - Number(other))
      .join(',');
  }
}
