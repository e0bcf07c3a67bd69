/*
 * Wraps the request form for use in a dialog: the injected dialog data goes to the form unchanged
 * as its config. The host makes no box of its own, so the form takes part directly in the layout
 * around it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { closeOnStepBack } from '@qor/dialog/dialog-location';
import { ReclamoFormConfig } from '@vesk-front/requests/models/reclamo-form.models';
import { ReclamoFormComponent } from '../reclamo-form/reclamo-form.component';

/** The dialog for a new request on web pages. */
@Component({
  selector: 'zel-reclamo-dialog, [zel-reclamo-dialog]',
  imports: [ReclamoFormComponent],
  template: '<zel-reclamo-form [asModal]="true" [config]="config" />',
  styles: ':host { display: contents }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoDialogComponent {
  /**
   * Whoever opens the dialog must pass such a config as data: the type is not checked at runtime.
   */
  protected readonly config = inject<ReclamoFormConfig>(MAT_DIALOG_DATA);

  constructor() {
    // inject works here because the constructor runs in an injection context; a later click
    // handler would have none.
    closeOnStepBack(inject(MatDialogRef));
  }
}
