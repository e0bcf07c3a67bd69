import { Type, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { MatDialogConfig } from '@angular/material/dialog';
import { Action } from '@ngrx/store';
import { Observable, takeUntil, tap, using } from 'rxjs';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { howLoaded, pageRestored$ } from '@vesk-common/page/page-restored';
import { Serializr } from '@vesk-common/page/serializr';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { MAILED_LINK } from '@vesk-common/storage/storage-utils';

/** What a mailed link asks for. */
export interface MailedLink extends Action {
  /** The server may have taken it: a try before this one got no answer. */
  readonly isRepeated?: boolean;
}

/** Most answers are there before. */
const A_MOMENT = 1000;

/** Nothing of it is left to do. */
export function forgetLink(): void {
  tabStorage.removeItem(MAILED_LINK);
}

/** Whether the page goes on with a link when it is loaded again. */
export const isLinkOpen = () => Boolean(tabStorage.getItem(MAILED_LINK));

/** For the start of each page: the link that was not done with when it was loaded again. */
export function takeKeptLink(): MailedLink[] {
  // Whoever steps back to the page may be somebody else.
  pageRestored$.subscribe(forgetLink);
  const link = Serializr.fromJson<MailedLink | null>(tabStorage.getItem(MAILED_LINK));
  forgetLink();
  return link && howLoaded() === 'reload' ? [link] : [];
}

/**
 * Asks the server about links. The address loses them at once: whoever steps back to it may be somebody else. Only a page
 * that is loaded again goes on with its link.
 */
export function injectLinkCheck(): <T>(link: MailedLink, answer: Observable<T>) => Observable<T> {
  const address = inject(AddressCleaner);
  const page = inject(PageLocation);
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
  return (link, answer) => {
    address.cleanHash();
    tabStorage.setItem(MAILED_LINK, JSON.stringify({ ...link, isRepeated: true }));
    return using(telling, () => answer.pipe(takeUntil(pageRestored$.pipe(tap(() => page.renew())))));
  };
}

/** A dialog that tells what came of a link. Whoever closes it, or leaves its page, has done with the link. */
export function linkNotice(
  load: () => Promise<Type<unknown>>,
  config?: MatDialogConfig,
): (data?: unknown) => void {
  const page = inject(PageLocation);
  const open = lazyNotice(load);
  const restored$ = pageRestored$.pipe(takeUntilDestroyed());
  return (data) => {
    const returned = restored$.subscribe(() => page.renew());
    void open(data, config).then((dialog) =>
      dialog.beforeClosed().subscribe(() => {
        forgetLink();
        returned.unsubscribe();
      }),
    );
  };
}
