import { MatDialog, MatDialogRef } from '@angular/material/dialog';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { ExcelDialogComponent, ExcelDialogData } from './excel-dialog.component';

/** The caller closes the dialog when the export has ended. */
export function openExportDialog(
  dialog: MatDialog,
  settings: { data?: ExcelDialogData; disableClose?: boolean } = {},
): MatDialogRef<ExcelDialogComponent> {
  return dialog.open(ExcelDialogComponent, { ...settings, position: NOTICE_DIALOG.position });
}
