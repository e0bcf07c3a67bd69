import { isSameDay, startOfDay } from 'date-fns';
import { distinctUntilChanged, fromEvent, interval, map, merge, startWith } from 'rxjs';

/** The time, told each minute while a page stays open, and at once where its device has slept meanwhile. */
export const now$ = merge(interval(60_000), fromEvent(document, 'visibilitychange')).pipe(
  startWith(null),
  map(() => new Date()),
);

/** The day that it is, and each that begins while a page stays open. */
export const today$ = now$.pipe(
  map((now) => startOfDay(now)),
  distinctUntilChanged(isSameDay),
);
