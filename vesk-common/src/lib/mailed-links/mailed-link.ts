import { inject } from '@angular/core';
import { Action } from '@ngrx/store';
import { Observable, using } from 'rxjs';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';

/** The action of a mailed link. */
export interface MailedLink extends Action {
  /** True after a check without an answer. The server may have accepted the link then. */
  readonly isRepeated?: boolean;
}

/** The dialog opens when a check takes longer than this, in milliseconds. */
const SHOW_AFTER = 1000;

/**
 * Runs the check of a link, and shows a dialog while it takes long. The address loses the link at once, because a link
 * works once and somebody else could find it in the history.
 */
export function injectLinkCheck(): <T>(check: Observable<T>) => Observable<T> {
  const address = inject(AddressCleaner);
  const openDialog = lazyNotice(() =>
    import('./link-check-dialog.component').then((m) => m.LinkCheckDialogComponent),
  );
  const showWhenSlow = () => {
    let opened: ReturnType<typeof openDialog> | undefined;
    const timer = setTimeout(() => (opened = openDialog()), SHOW_AFTER);
    const unsubscribe = () => {
      clearTimeout(timer);
      void opened?.then((dialog) => dialog.close());
    };
    return { unsubscribe };
  };
  return (check) => {
    address.cleanHash();
    return using(showWhenSlow, () => check);
  };
}
