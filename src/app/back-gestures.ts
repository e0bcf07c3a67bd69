import { closeTopmost, isDialogOpen } from '@qor/dialog/dialog-location';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';

/** Lets Android's back gesture close a dialog or menu, go back in the history, or leave the app on its first page. */
export function followBackGestures(shell: PhoneShell): void {
  shell.backGesture$.subscribe((canGoBack) => {
    if (isDialogOpen()) {
      closeTopmost();
    } else if (canGoBack && window.location.pathname !== '/login') {
      window.history.back();
    } else {
      // On the sign-in page, too, because after a sign-out all earlier pages would only lead there again.
      void shell.minimize();
    }
  });
}
