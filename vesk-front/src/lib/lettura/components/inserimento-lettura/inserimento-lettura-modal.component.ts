/*
 * Chooses between the gas and the electricity form by the utility code in the dialog data. Both
 * forms get the same inputs from that data, together with the reference to the dialog, and the
 * event of the chosen one is passed on through submitted.
 */
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Utility } from '@vesk-common/enums/fornitura';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { FornituraLettura } from '../../models/fornitura-lettura';
import { LetturaEnergiaSaveBody, LetturaGasSaveBody } from '../../models/lettura-save-body';
import { InserimentoLetturaEnergiaFormComponent } from './energia-form/inserimento-lettura-energia-form.component';
import { InserimentoLetturaGasFormComponent } from './gas-form/inserimento-lettura-gas-form.component';

export interface InserimentoLetturaModalData {
  forniture: FornituraLettura[];
  letturePrecedenti?: number | string;
  tableConfig?: TableConfig;
  /**
   * Compared with Utility.GAS alone: each other code, even an unknown one, leads to the
   * electricity form.
   */
  codUtility: string;
}

/** The dialog for a new reading. */
@Component({
  selector: 'zel-inserimento-lettura-modal, [zel-inserimento-lettura-modal]',
  imports: [InserimentoLetturaEnergiaFormComponent, InserimentoLetturaGasFormComponent],
  template: `
    @if (data.codUtility === gas) {
      <zel-inserimento-lettura-gas-form
        [forniture]="data.forniture"
        [letturePrecedenti]="data.letturePrecedenti"
        [tableConfig]="data.tableConfig"
        [dialogRef]="dialogRef"
        (submitted)="submitted.emit($event)"
      />
    } @else {
      <zel-inserimento-lettura-energia-form
        [forniture]="data.forniture"
        [letturePrecedenti]="data.letturePrecedenti"
        [tableConfig]="data.tableConfig"
        [dialogRef]="dialogRef"
        (submitted)="submitted.emit($event)"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoLetturaModalComponent {
  /**
   * A component opened by MatDialog has no parent template to bind this, so the opener has to
   * subscribe on the component instance.
   */
  readonly submitted = output<LetturaGasSaveBody | LetturaEnergiaSaveBody>();

  protected readonly data = inject<InserimentoLetturaModalData>(MAT_DIALOG_DATA);
  protected readonly dialogRef = inject<MatDialogRef<InserimentoLetturaModalComponent>>(MatDialogRef);
  /**
   * A template reaches only members of its class, so the enum value needs a field.
   */
  protected readonly gas = Utility.GAS;
}
