import { MatDialog } from '@angular/material/dialog';

declare global {
  interface Window {
    /** On iOS only: has the customer tap before `view` opens a window, which Safari blocks without a tap. */
    iosViewFile(view: () => void): void;
  }
}

export const isIOS = (): boolean => /iPad|iPhone|iPod/.test(navigator.userAgent);

export function installIosViewFile(dialog: MatDialog): void {
  if (isIOS()) {
    window.iosViewFile = async (view) => {
      const { IOSViewFileComponent } = await import('./ios-view-file.component');
      dialog.open(IOSViewFileComponent, { data: view, disableClose: true, position: { top: '100px' } });
    };
  }
}
