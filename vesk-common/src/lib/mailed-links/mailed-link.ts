import { inject } from '@angular/core';
import { Action } from '@ngrx/store';
import { Observable, using } from 'rxjs';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';

/** What a mailed link asks for. */
export interface MailedLink extends Action {
  /** The server may have taken it: a try before this one got no answer. */
  readonly isRepeated?: boolean;
}

/** Most answers are there before. */
const A_MOMENT = 1000;

/**
 * Runs the check of a link, and shows a dialog while it takes long. The address loses the link at once, because a link
 * serves once and somebody else may find it there.
 */
export function injectLinkCheck(): <T>(check: Observable<T>) => Observable<T> {
  const address = inject(AddressCleaner);
  const tell = lazyNotice(() =>
    import('./link-check-dialog.component').then((m) => m.LinkCheckDialogComponent),
  );
  const telling = () => {
    let shown: ReturnType<typeof tell> | undefined;
    const waiting = setTimeout(() => (shown = tell()), A_MOMENT);
    const unsubscribe = () => {
      clearTimeout(waiting);
      void shown?.then((dialog) => dialog.close());
    };
    return { unsubscribe };
  };
  return (check) => {
    address.cleanHash();
    return using(telling, () => check);
  };
}
