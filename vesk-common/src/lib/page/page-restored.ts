import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { PageLocation } from './page-location.service';

/** By a step back or forward, to a page that the browser has kept as it was left. */
export const pageRestored$ = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
  filter(({ persisted }) => persisted),
);

/** For what only its own customer may go on with: whoever steps back to it may be somebody else. */
export function renewWhenRestored(isBegun = () => true): void {
  const page = inject(PageLocation);
  pageRestored$.pipe(filter(isBegun), takeUntilDestroyed()).subscribe(() => page.renew());
}

/** By a link ('navigate'), again ('reload'), or by a step ('back_forward') to a page that the browser has not kept. */
export function howLoaded(): NavigationTimingType | undefined {
  const [loading] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return loading?.type;
}
