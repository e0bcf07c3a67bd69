import { filter, fromEvent } from 'rxjs';

/** By a step back or forward, to a page that the browser has kept as it was left. */
export const pageRestored$ = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
  filter(({ persisted }) => persisted),
);

/** By a link ('navigate'), again ('reload'), or by a step ('back_forward') to a page that the browser has not kept. */
export function howLoaded(): NavigationTimingType | undefined {
  const [loading] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return loading?.type;
}
