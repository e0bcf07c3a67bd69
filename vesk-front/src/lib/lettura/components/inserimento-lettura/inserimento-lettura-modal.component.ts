import { ChangeDetectionStrategy, Component, Injector, inject, output } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialog, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { FornituraLettura } from '../../models/fornitura-lettura';
import { LetturaEnergiaSaveBody, LetturaGasSaveBody } from '../../models/lettura-save-body';

export interface InserimentoLetturaModalData {
  forniture: FornituraLettura[];
  letturePrecedenti?: number | string;
  tableConfig?: unknown;
  codUtility: string;
}

/** The form for a new reading as a dialog. */
@Component({
  selector: 'zel-inserimento-lettura-modal, [zel-inserimento-lettura-modal]',
  imports: [MatDialogModule],
  template: '<h2 mat-dialog-title>Nuova lettura</h2>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoLetturaModalComponent {
  readonly submitted = output<LetturaGasSaveBody | LetturaEnergiaSaveBody>();

  protected readonly data = inject<InserimentoLetturaModalData>(MAT_DIALOG_DATA);
  protected readonly dialogRef = inject<MatDialogRef<InserimentoLetturaModalComponent>>(MatDialogRef);
}

export function openLetturaModal(
  injector: Injector,
  data: InserimentoLetturaModalData,
): MatDialogRef<InserimentoLetturaModalComponent> {
  return injector.get(MatDialog).open(InserimentoLetturaModalComponent, {
    data,
    width: '450px',
    autoFocus: false,
    panelClass: 'dalo-dialog',
  });
}
