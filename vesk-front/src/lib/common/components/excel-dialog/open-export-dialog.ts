import { MatDialog, MatDialogRef } from '@angular/material/dialog';
import { ExcelDialogComponent, ExcelDialogData } from './excel-dialog.component';

/** Stays until the export has ended: whoever opens it closes it then. */
export function openExportDialog(
  dialog: MatDialog,
  data: ExcelDialogData,
): MatDialogRef<ExcelDialogComponent> {
  return dialog.open(ExcelDialogComponent, {
    data,
    disableClose: true,
    position: { top: '100px' },
  });
}
