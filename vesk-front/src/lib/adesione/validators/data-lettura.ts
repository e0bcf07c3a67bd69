/*
 * Gives the range of dates for a meter reading: the start from the configuration in the store, the
 * end from the clock.
 */
import { Injector } from '@angular/core';
import { Store } from '@ngrx/store';
import { subDays } from 'date-fns';
import { Observable, filter, map } from 'rxjs';
import { LoadConfig } from '@vesk-common/config/store/config.actions';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { stateObservableValue } from '@vesk-common/state-utils';
import { ensureLoaded } from '@vesk-common/store/operators';

/** The earliest date of a transfer's meter reading. Never emits if the retailer has set no limit. */
export function dataLetturaMinDate(injector: Injector): Observable<Date> {
  const store = injector.get(Store);
  const config$ = store.select(getConfig);
  // The filter drops a missing limit but keeps 0, which gives today. With 5 on 1 March 2030 the
  // date is 24 February.
  return ensureLoaded(config$, () => store.dispatch(new LoadConfig())).pipe(
    map(() => stateObservableValue(config$).config?.zelkVolturaMaxGiorniAntecedenti),
    filter((days) => typeof days === 'number'),
    map((days) => subDays(new Date(), days)),
  );
}

/**
 * A function, so that a call after midnight gives a later date.
 */
export const dataLetturaMaxDate = () => subDays(new Date(), 1);
