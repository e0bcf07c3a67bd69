import { DestroyRef, ElementRef, Injectable, Signal, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, defer, filter, finalize, tap } from 'rxjs';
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
 * When something that is there is read again: after every write and when the browser brings the page back; after writes
 * alone; or only when the customer asks, because the server has to calculate it or a form was made from it.
 */
export type Rereads = 'always' | 'after writes' | 'on request';

/**
 * How a component asks for what it shows. When the server can't be reached, the offline page opens in place of a
 * page that has nothing to show: the last of its parts to fail opens it. What lies below another page or stands in a
 * form or a dialog fails where it is.
 */
export function injectAsk(
  hasContent: () => boolean,
  refresh: () => void,
  rereads: Rereads = 'always',
): <T>(answer: Observable<T>) => Observable<T> {
  const place = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  const offlinePage = inject(OFFLINE_PAGE, { optional: true });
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
    .changes$.pipe(
      filter((change) => rereads === 'always' || (rereads === 'after writes' && change === 'write')),
      takeUntilDestroyed(),
    )
    .subscribe(refresh);
  return (answer) =>
    defer(() => {
      running++;
      return answer.pipe(
        tap({ error: (failure) => isUnreachable(failure) && !isInPlace() && offlinePage?.open() }),
        finalize(() => running--),
      );
    });
}
