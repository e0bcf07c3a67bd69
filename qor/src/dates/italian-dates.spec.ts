import { TestBed } from '@angular/core/testing';
import { DateAdapter, MAT_DATE_FORMATS, MatDateFormats } from '@angular/material/core';
import { ITALIAN_DATES } from './italian-dates';

it.each(['05/03/2026', '5/3/2026', '05/03/26', '5/3/26', '05032026', '050326', '5.3.2026', ' 5-3-2026 '])(
  '%s typed in a field is the 5th of March',
  (typed) => {
    TestBed.configureTestingModule({ providers: ITALIAN_DATES });
    const adapter = TestBed.inject<DateAdapter<Date>>(DateAdapter);
    const { parse, display } = TestBed.inject<MatDateFormats>(MAT_DATE_FORMATS);
    const date = adapter.parse(typed, parse.dateInput);
    expect(date).toEqual(new Date(2026, 2, 5));
    expect(adapter.format(date as Date, display.dateInput)).toBe('05/03/2026');
  },
);
