import type { MatDialogConfig } from '@angular/material/dialog';

/**
 * Settings of dialogs that only show a result. The dialog gets the focus, not its button, because it asks no question.
 */
export const NOTICE_DIALOG: MatDialogConfig = {
  width: '450px',
  position: { top: 'calc(100px + env(safe-area-inset-top))' },
  autoFocus: 'dialog',
};
