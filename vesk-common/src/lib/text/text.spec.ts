import { toCapitalCase, toDate, toDateTimeString } from '../helpers';

describe('names in capitals', () => {
  it.each([
    ['MY STRING', 'My String'],
    ["DELL'ACQUA", "Dell'Acqua"],
    ['CITTÀ DI CASTELLO', 'Città Di Castello'],
    ['MÜLLER', 'Müller'],
    ['ÀLA', 'Àla'],
    ['VIA ROMA 12/A', 'Via Roma 12/A'],
    ['', ''],
    [null, null],
  ])('writes %s as %s', (text, result) => {
    expect(toCapitalCase(text)).toBe(result);
  });
});

describe('dates of the server', () => {
  const morning = new Date(2021, 2, 4, 9, 5, 7);

  it('keep their clock time, whatever zone they name', () => {
    for (const zone of ['', 'Z', '.123+05:00', '-08:00']) {
      expect(toDate(`2021-03-04T09:05:07${zone}`)).toEqual(morning);
      expect(toDateTimeString(`2021-03-04T09:05:07${zone}`)).toBe('2021-03-04T09:05:07');
    }
  });

  it('are written by the local calendar', () => {
    expect(toDate(morning)).toBe(morning);
    expect(toDateTimeString(morning)).toBe('2021-03-04T09:05:07');
    expect(toDateTimeString(morning, true)).toBe('2021-03-04');
  });

  it('may be missing', () => {
    for (const nothing of [undefined, null, '']) {
      expect(toDate(nothing)).toBe(nothing);
      expect(toDateTimeString(nothing)).toBe(nothing);
    }
  });

  it('may be days, or other texts', () => {
    expect(toDateTimeString('2021-03-04')).toBe('2021-03-04T00:00:00');
    expect(toDateTimeString('Da definire')).toBe('Da definire');
  });
});
