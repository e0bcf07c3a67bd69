import { isSameDay, startOfDay } from 'date-fns';
import { distinctUntilChanged, fromEvent, interval, map, merge, startWith } from 'rxjs';

/**
 * The current time: at once, every minute, and when the page is shown again, because timers stop while a device sleeps.
 */
export const now$ = merge(interval(60_000), fromEvent(document, 'visibilitychange')).pipe(
  startWith(null),
  map(() => new Date()),
);

/** The start of the current day, and of each new day while the page is open. */
export const today$ = now$.pipe(
  map((now) => startOfDay(now)),
  distinctUntilChanged(isSameDay),
);
