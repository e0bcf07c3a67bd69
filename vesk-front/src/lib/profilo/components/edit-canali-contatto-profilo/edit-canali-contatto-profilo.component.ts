/*
 * Shows one checkbox for each contact channel and turns the ticked ones into a comma-separated
 * list of ids. The stored list decides the first ticks; on submit the new list is compared with it
 * and then either sent through the base class or handed to the opener. The form object belongs to
 * the class and not to the template, so the ticks survive while a failure message takes the form's
 * place.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import { Observable } from 'rxjs';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { QorFormFields } from '@qor/forms/form-fields.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { atLeastOne } from '../../models/at-least-one';
import { CanaliContattoDialogData, CanaliContattoDialogResult } from '../../models/canali-contatto';
import { EditPrivacyDialog } from '../edit-dialog';

/** Changes the channels through which the retailer may contact the customer. */
@Component({
  selector: 'zel-edit-canali-contatto-profilo, [zel-edit-canali-contatto-profilo]',
  imports: [
    MatButton,
    MatCheckbox,
    MatDialogModule,
    QorFormContext,
    QorFormFields,
    ReactiveFormsModule,
    SendStateComponent,
  ],
  template: `
    @if (sending.hasFailed()) {
      <mat-dialog-content>
        <zel-send-state unknown="la modifica è stata salvata" [of]="sending" />
      </mat-dialog-content>
    } @else {
      <form
        qorFormContext
        #context="qorFormContext"
        [formGroup]="canaliContattoForm"
        (ngSubmit)="context.run('save')"
      >
        <h2 mat-dialog-title>Modifica preferenze canali di contatto</h2>
        <mat-dialog-content [qorFormFields]="canaliContattoForm" [qorFormFieldsActions]="actions">
          @for (canale of data.canaliContatto; track canale.id) {
            <mat-checkbox [formControlName]="canale.id">{{ canale.description }}</mat-checkbox>
          }
        </mat-dialog-content>
        <mat-dialog-actions align="end">
          @if (context.running()) {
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

  /**
   * Must stay below `data`, which `createForm` reads while the fields are being initialised.
   */
  protected readonly canaliContattoForm = this.createForm();
  /**
   * The template starts this action by its key, `save`. An invalid form does not reach `submit`.
   */
  protected readonly actions: FormActions = { save: whenValid(() => this.submit()) };

  /**
   * Closes without a result, just as an unchanged choice does.
   */
  cancel(): void {
    this.dialogRef.close();
  }

  /**
   * Returns an Observable only when a request is made. An unchanged choice closes the dialog with
   * no result, and with `save` false the opener receives the choice and nothing is sent.
   */
  private submit(): Observable<unknown> | void {
    const request = { preferenzeCanaliContatto: this.choice() };
    const { dataSet, save } = this.data;
    if (this.isStored(request, dataSet)) {
      this.dialogRef.close();
    } else if (!save) {
      this.dialogRef.close(request);
    } else {
      return this.save(request);
    }
  }

  /** All channels are ticked for a customer who has not chosen any. */
  private createForm(): QorFormGroup<Record<string, FormControl<boolean>>> {
    const { dataSet, canaliContatto } = this.data;
    const choice = dataSet.preferenzeCanaliContatto;
    // Null and an empty string both count as no choice. Whole ids are compared, so '10' does not
    // tick channel 1. A stored id without a checkbox, like 77 in '10,77', disappears from the next
    // saved list.
    const isTicked = (id: unknown) => !choice || choice.split(',').includes(String(id));
    const boxes = canaliContatto.map(({ id }) => [id, new FormControl(isTicked(id), { nonNullable: true })]);
    const form = new QorFormGroup<Record<string, FormControl<boolean>>>(Object.fromEntries(boxes));
    // At least one box must be ticked. An empty choice would become '', which this method reads as
    // no choice, and all boxes would be ticked next time.
    form.addValidators(atLeastOne(Validators.requiredTrue));
    return form;
  }

  /**
   * The numeric sort gives equal choices equal text, whatever the order of the channels: 10, 9 and
   * 2 become '2,9,10', where a plain sort would give '10,2,9'.
   */
  private choice(): string {
    const { value } = this.canaliContattoForm;
    return this.data.canaliContatto
      .map(({ id }) => id)
      .filter((id) => value[id])
      .sort((a, b) => Number(a) - Number(b))
      .join(',');
  }
}
