import { lazyNotice } from '../lazy/lazy-notice';

declare global {
  interface Window {
    /** Defined on iOS only. Runs `view` after a tap, because Safari opens a window only then. */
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
