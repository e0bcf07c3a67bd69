import { closeTopmost, isDialogOpen } from '@qor/dialog/dialog-location';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';

/** Lets Android's back gesture go back in the history, and leave the app on its first page and on the sign-in page. */
export function followBackGestures(shell: PhoneShell): void {
  shell.backGesture$.subscribe((canGoBack) => {
    // After a sign-out, all earlier pages would only lead to the sign-in page again.
    if (canGoBack && window.location.pathname !== '/login') {
      // This also closes an open dialog or menu.
      window.history.back();
    } else if (isDialogOpen()) {
      closeTopmost();
    } else {
      void shell.minimize();
    }
  });
}
