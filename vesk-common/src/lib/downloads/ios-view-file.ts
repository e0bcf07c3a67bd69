import { LazyDialog } from '../lazy/lazy-dialog.service';

declare global {
  interface Window {
    /** On iOS only: has the customer tap before `view` opens a window, which Safari blocks without a tap. */
    iosViewFile(view: () => void): void;
  }
}

export const isIOS = (): boolean => /iPad|iPhone|iPod/.test(navigator.userAgent);

export function installIosViewFile(dialog: LazyDialog): void {
  if (isIOS()) {
    window.iosViewFile = (view) =>
      void dialog.open(() => import('./ios-view-file.component').then((m) => m.IOSViewFileComponent), {
        data: view,
        disableClose: true,
        position: { top: '100px' },
      });
  }
}
