/*
 * Checks the two limits of a meter reading date against a clock fixed at 1 March 2030. The
 * earliest date comes from a configuration in the store, the latest from the clock alone.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { STORE_CONFIG } from '@vesk-common/config/store/config.store';
import { dataLetturaMaxDate, dataLetturaMinDate } from './data-lettura';

const day = (date: Date) => date.toLocaleDateString('it');

describe('the date of the meter reading with which the customer takes over a supply', () => {
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2030, 2, 1, 9) }));
  afterEach(() => vi.useRealTimers());

  it.each<[ConfigKeys, string[]]>([
    [{ zelkVolturaMaxGiorniAntecedenti: 5 }, ['24/02/2030']],
    [{ zelkVolturaMaxGiorniAntecedenti: 0 }, ['01/03/2030']],
    [{}, []],
  ])('is limited by the configuration of the retailer: %o', (config, earliest) => {
    // A constant reducer holds this state, so no dispatched action can replace the configuration.
    const loaded = { loading: false, loaded: true, config };
    TestBed.configureTestingModule({ providers: [provideStore({ [STORE_CONFIG]: () => loaded })] });
    const dates: string[] = [];
    dataLetturaMinDate(TestBed.inject(Injector)).subscribe((date) => dates.push(day(date)));
    // Compared right after subscribing: the date must come synchronously, and without a limit
    // nothing may come.
    expect(dates).toEqual(earliest);
  });

  it('is yesterday at the latest, also in an app that stays open for days', () => {
    expect(day(dataLetturaMaxDate())).toBe('28/02/2030');
    // The second call must count from the new day, which a date computed once would not do.
    vi.setSystemTime(new Date(2030, 2, 3));
    expect(day(dataLetturaMaxDate())).toBe('02/03/2030');
  });
});
