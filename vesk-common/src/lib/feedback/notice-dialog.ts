import type { MatDialogConfig } from '@angular/material/dialog';

/** How dialogs open that only tell how something ended. Nothing was asked: no button is marked when they come. */
export const NOTICE_DIALOG: MatDialogConfig = {
  width: '450px',
  position: { top: '100px' },
  autoFocus: 'dialog',
};
