import { TestBed } from '@angular/core/testing';
import { DateAdapter, MAT_DATE_FORMATS, MatDateFormats } from '@angular/material/core';
import { ITALIAN_DATES } from './italian-dates';

function createAdapter() {
  TestBed.configureTestingModule({ providers: ITALIAN_DATES });
  const adapter = TestBed.inject<DateAdapter<Date>>(DateAdapter);
  const { parse, display } = TestBed.inject<MatDateFormats>(MAT_DATE_FORMATS);
  return { adapter, read: (typed: string) => adapter.parse(typed, parse.dateInput), display };
}

it.each(['05/03/2026', '5/3/2026', '05/03/26', '5/3/26', '05032026', '050326', '5.3.2026', ' 5-3-2026 '])(
  '%s typed in a field is the 5th of March',
  (typed) => {
    const { adapter, read, display } = createAdapter();
    const date = read(typed);
    expect(date).toEqual(new Date(2026, 2, 5));
    expect(adapter.format(date as Date, display.dateInput)).toBe('05/03/2026');
  },
);

it.each(['1512', '1122026', '12', '15/03/202', '2026-03-05', '31/02/2026'])('%s is no day', (typed) => {
  const { adapter, read } = createAdapter();
  expect(adapter.isValid(read(typed) as Date)).toBe(false);
});
