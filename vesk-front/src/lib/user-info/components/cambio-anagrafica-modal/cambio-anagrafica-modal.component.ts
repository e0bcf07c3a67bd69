/*
 * Wraps the list of customer records in a dialog. The opener passes the records in as dialog data,
 * the list reports a pick, and the pick closes the dialog with that id as its result. Switching
 * the record is left to the opener.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { AnagraficaInfo } from '@vesk-common/auth/auth.models';
import { AnagraficaListComponent } from '../anagrafica-list/anagrafica-list.component';

export interface CambioAnagraficaData {
  anagrafiche: readonly AnagraficaInfo[];
}

/** The dialog closes with the id of the chosen customer record. */
@Component({
  selector: 'zel-cambio-anagrafica-modal, [zel-cambio-anagrafica-modal]',
  imports: [AnagraficaListComponent, MatDialogModule, MatIcon, MatIconButton],
  template: `
    <h2 mat-dialog-title>Scegli una anagrafica</h2>
    <button matIconButton mat-dialog-close class="vesk-dialog-close" type="button" aria-label="Chiudi">
      <mat-icon fontSet="material-icons-round">close</mat-icon>
    </button>
    <mat-dialog-content>
      <zel-anagrafica-list [anagrafiche]="data.anagrafiche" (selected)="selectAnagrafica($event)" />
    </mat-dialog-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CambioAnagraficaModalComponent {
  protected readonly data = inject<CambioAnagraficaData>(MAT_DIALOG_DATA);
  /**
   * The second type is that of the result. Who dismisses the dialog with Escape picks no record,
   * so the opener must be ready for a result without an id.
   */
  private readonly dialogRef = inject<MatDialogRef<CambioAnagraficaModalComponent, number>>(MatDialogRef);

  protected selectAnagrafica(idAnagrafica: number): void {
    this.dialogRef.close(idAnagrafica);
  }
}
