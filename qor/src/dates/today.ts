import { isSameDay, startOfToday } from 'date-fns';
import { distinctUntilChanged, fromEvent, interval, map, merge, startWith } from 'rxjs';

/** The day that it is, and each that begins while a page stays open, also where its device has slept meanwhile. */
export const today$ = merge(interval(60_000), fromEvent(document, 'visibilitychange')).pipe(
  startWith(null),
  map(() => startOfToday()),
  distinctUntilChanged(isSameDay),
);
