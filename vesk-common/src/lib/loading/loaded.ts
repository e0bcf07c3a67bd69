import { DestroyRef, ElementRef, Injectable, Signal, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, defer, filter, finalize, tap } from 'rxjs';
import { askedBy } from '@qor/http/asker';
import { isUnreachable } from '../http/http-utils';
import { ChangedRecords } from '../graphql/changed-records';
import { OFFLINE_PAGE } from './offline-page';

/** Something that comes from the server. Where it isn't there, `zel-load-state` tells why. */
export interface Loaded {
  readonly isLoading: Signal<boolean>;
  readonly hasFailed: Signal<boolean>;
  /** Asks again. */
  reload(): void;
}

interface PagePart {
  place?: HTMLElement;
  /** It shows something, or may soon. */
  isAlive(): boolean;
}

/** All that is loaded somewhere. */
@Injectable({ providedIn: 'root' })
class PageParts extends Set<PagePart> {}

const pageOf = ({ place }: PagePart) => place?.closest('main');

/**
 * How a component asks for what it shows. When the server can't be reached, the offline page opens in place of a
 * page that has nothing to show: the last of its parts to fail opens it. What lies below another page or stands in a
 * form or a dialog fails where it is. Once records that it has read may have changed, it asks again.
 */
export function injectAsk(
  hasContent: () => boolean,
  reload: () => void,
): <T>(answer: Observable<T>, isAgain: boolean) => Observable<T> {
  const place = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  const offlinePage = inject(OFFLINE_PAGE, { optional: true });
  const kinds = new Set<string>();
  const parts = inject(PageParts);
  let running = 0;
  const part: PagePart = { place, isAlive: () => hasContent() || running > 0 };
  parts.add(part);
  inject(DestroyRef).onDestroy(() => parts.delete(part));
  const hasOthers = () =>
    [...parts].some((other) => other !== part && pageOf(other) === pageOf(part) && other.isAlive());
  const isInPlace = () =>
    hasContent() ||
    place?.isConnected === false ||
    Boolean(place?.closest('form, [role=dialog]')) ||
    (Boolean(pageOf(part)) && hasOthers());
  inject(ChangedRecords)
    .kinds$.pipe(
      filter((changed) => !changed || changed.some((kind) => kinds.has(kind))),
      takeUntilDestroyed(),
    )
    .subscribe(reload);
  return (answer, isAgain) =>
    defer(() => {
      running++;
      return askedBy({ isAgain, kinds }, answer).pipe(
        tap({ error: (failure) => isUnreachable(failure) && !isInPlace() && offlinePage?.open() }),
        finalize(() => running--),
      );
    });
}
