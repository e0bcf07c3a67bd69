import { ElementRef, Signal, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, filter, tap } from 'rxjs';
import { askedBy } from '@qor/http/asker';
import { isUnreachable } from '../http/http-utils';
import { ChangedRecords } from './changed-records';
import { OFFLINE_PAGE } from './offline-page';

/** Something that comes from the server. Where it isn't there, `zel-load-state` tells why. */
export interface Loaded {
  readonly isLoading: Signal<boolean>;
  readonly hasFailed: Signal<boolean>;
  /** Asks again. */
  reload(): void;
}

/**
 * How a component asks for what it shows. When the server can't be reached, the offline page opens in place of a
 * page that has nothing to show yet. What was there before, lies below another page or stands in a form or a dialog
 * fails where it is. Once records that it has read may have changed, it asks again.
 */
export function injectAsk(
  hasContent: () => boolean,
  reload: () => void,
): <T>(answer: Observable<T>, isAgain: boolean) => Observable<T> {
  const place = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  const offlinePage = inject(OFFLINE_PAGE, { optional: true });
  const kinds = new Set<string>();
  const isInPlace = () =>
    hasContent() || place?.isConnected === false || Boolean(place?.closest('form, [role=dialog]'));
  inject(ChangedRecords)
    .kinds$.pipe(
      filter((changed) => (changed ? changed.some((kind) => kinds.has(kind)) : kinds.size > 0)),
      takeUntilDestroyed(),
    )
    .subscribe(reload);
  return (answer, isAgain) =>
    askedBy({ isAgain, kinds }, answer).pipe(
      tap({ error: (failure) => isUnreachable(failure) && !isInPlace() && offlinePage?.open() }),
    );
}
