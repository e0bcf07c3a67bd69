import { lazyNotice } from '../lazy/lazy-notice';

declare global {
  interface Window {
    /** On iOS only: has the customer tap before `view` opens a window, which Safari blocks without a tap. */
    iosViewFile(view: () => void): void;
  }
}

export const isIOS = (): boolean => /iPad|iPhone|iPod/.test(navigator.userAgent);

export function installIosViewFile(): void {
  if (isIOS()) {
    const offer = lazyNotice(() => import('./ios-view-file.component').then((m) => m.IOSViewFileComponent));
    window.iosViewFile = (view) => void offer(view, { disableClose: true });
  }
}
