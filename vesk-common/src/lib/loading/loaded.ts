import { DestroyRef, ElementRef, Injectable, Signal, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, defer, filter, finalize, tap } from 'rxjs';
import { isUnreachable } from '../http/http-utils';
import { ChangedRecords } from '../graphql/changed-records';
import { OFFLINE_PAGE } from './offline-page';

/** Data from the server. `zel-load-state` shows that it is loading or has failed. */
export interface Loaded {
  readonly isLoading: Signal<boolean>;
  readonly hasFailed: Signal<boolean>;
  /** Loads again, because the customer asks for it. */
  reload(): void;
}

interface PagePart {
  element?: HTMLElement;
  isLoadingOrShown(): boolean;
}

/** All components that load data, of all pages. */
@Injectable({ providedIn: 'root' })
class PageParts extends Set<PagePart> {}

const pageOf = ({ element }: PagePart) => element?.closest('main');

/**
 * When something that is there is read again: after every write and when the browser brings the page back; after writes
 * alone; or only when the customer asks, because the server has to calculate it or a form was made from it.
 */
export type ReloadPolicy = 'always' | 'after writes' | 'on request';

/**
 * Returns a function that tracks each load of a component. If the server can't be reached, the offline page replaces
 * a page that shows nothing: the last component of that page to fail opens it. Components in a form, in a dialog or on
 * a page in the background never open it.
 */
export function injectLoadTracker(
  hasContent: () => boolean,
  refresh: () => void,
  reloadPolicy: ReloadPolicy = 'always',
): <T>(answer: Observable<T>) => Observable<T> {
  const element = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  const offlinePage = inject(OFFLINE_PAGE, { optional: true });
  const parts = inject(PageParts);
  let running = 0;
  const part: PagePart = { element, isLoadingOrShown: () => hasContent() || running > 0 };
  parts.add(part);
  inject(DestroyRef).onDestroy(() => parts.delete(part));
  const hasOtherContent = () =>
    [...parts].some((other) => other !== part && pageOf(other) === pageOf(part) && other.isLoadingOrShown());
  const staysOnPage = () =>
    hasContent() ||
    element?.isConnected === false ||
    Boolean(element?.closest('form, [role=dialog]')) ||
    (Boolean(pageOf(part)) && hasOtherContent());
  inject(ChangedRecords)
    .changes$.pipe(
      filter(
        (change) => reloadPolicy === 'always' || (reloadPolicy === 'after writes' && change === 'write'),
      ),
      takeUntilDestroyed(),
    )
    .subscribe(refresh);
  return (answer) =>
    defer(() => {
      running++;
      return answer.pipe(
        tap({ error: (failure) => isUnreachable(failure) && !staysOnPage() && offlinePage?.open() }),
        finalize(() => running--),
      );
    });
}
