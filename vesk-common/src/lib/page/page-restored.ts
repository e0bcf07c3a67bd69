import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { PageLocation } from './page-location.service';

/** Emits when a step back or forward shows this page as the browser has kept it in memory. */
export const pageRestored$ = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
  filter(({ persisted }) => persisted),
);

/** Reloads the page when the browser shows it again from memory, because somebody else may be using the browser now. */
export function renewWhenRestored(isBegun = () => true): void {
  const page = inject(PageLocation);
  pageRestored$.pipe(filter(isBegun), takeUntilDestroyed()).subscribe(() => page.renew());
}

/**
 * How the page was loaded: by a link ('navigate'), again ('reload'), or by a step to a page that the browser has not
 * kept ('back_forward').
 */
export function pageLoadType(): NavigationTimingType | undefined {
  const [loading] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return loading?.type;
}
