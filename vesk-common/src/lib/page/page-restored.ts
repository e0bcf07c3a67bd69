import { filter, fromEvent } from 'rxjs';

/** By a step back or forward, to a page that the browser has kept as it was left. */
export const pageRestored$ = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
  filter(({ persisted }) => persisted),
);
