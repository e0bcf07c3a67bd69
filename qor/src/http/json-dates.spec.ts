/*
 * Checks both directions of the date conversion: what becomes text in a request body, and which
 * texts of a reply become dates. The two differ in the objects that they enter: writing copies
 * instances of classes as well, while reading leaves them as they are.
 */
import { HttpParams } from '@angular/common/http';
import { jsonPrepareDates, jsonReviveDates } from './json-dates';

describe('dates on their way to the server and back', () => {
  it('writes a date picked at midnight as that day, whatever the zone', () => {
    // Months count from zero, so 2 is March and 11 is December.
    const picked = { from: new Date(2026, 2, 5), rows: [{ at: new Date(2026, 11, 31, 23, 5, 9) }] };
    expect(jsonPrepareDates(picked, 'datetime')).toEqual({
      from: '2026-03-05T00:00:00',
      rows: [{ at: '2026-12-31T23:05:09' }],
    });
    // The conversion works on a copy; the caller's object keeps its dates.
    expect(picked.from).toBeInstanceOf(Date);
  });

  it('writes the dates in objects of a class, too', () => {
    class Period {
      from = new Date(2026, 2, 5);
    }
    expect(jsonPrepareDates({ period: new Period() }, 'datetime')).toEqual({
      period: { from: '2026-03-05T00:00:00' },
    });
  });

  it('reads only texts that are wholly a date-time, and keeps their clock time', () => {
    // Frozen, so that writing to the reply itself would throw.
    const reply = Object.freeze({
      due: '2026-03-05T00:00:00.000+01:00',
      day: '2026-03-05',
      note: '2026-03-05T00:00:00 is when it was read',
    });
    // Only `due` changes: its offset of +01:00 is ignored and midnight stays midnight in the local
    // zone.
    expect(jsonReviveDates(reply, 'datetime')).toEqual({ ...reply, due: new Date(2026, 2, 5) });
  });

  // Year 1 is a special case, because the `Date` constructor takes years 0 to 99 as 1900 to 1999.
  it('sends the earliest date back as the server wrote it', () => {
    const record = { day: '0001-01-01T00:00:00' };
    expect(jsonPrepareDates(jsonReviveDates(record, 'datetime'), 'datetime')).toEqual(record);
  });

  it('leaves files, forms, parameter objects and objects with a toJSON alone', () => {
    class Decimal {
      toJSON() {
        return '1.10';
      }
    }
    for (const value of [new Blob(['x']), new FormData(), new HttpParams(), new Decimal()]) {
      // `toBe` demands the same object, as a copy made of its fields would lose its class.
      expect(jsonPrepareDates(value, 'datetime')).toBe(value);
    }
  });

  it('keeps the objects of a class that replace records of a reply', () => {
    const period = new (class Period {})();
    expect((jsonReviveDates({ period }, 'datetime') as { period: unknown }).period).toBe(period);
  });
});
