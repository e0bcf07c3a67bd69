/*
 * Runs values through `Serializr` in both directions and pins down the packed text, the handling
 * of missing or broken input, and which strings become dates.
 */
import { Serializr } from './serializr';

const link = { b64: true, uri: true };

describe('values in links', () => {
  it.each([
    [{ a: 1 }, 'eyJhIjoxfQ%3D%3D'],
    [[1], 'WzFd'],
    [{ n: 'ü' }, 'eyJuIjoi%2FCJ9'],
    [null, 'bnVsbA%3D%3D'],
  ])('packs %o as %s and reads it back', (value, text) => {
    expect(Serializr.toJson(value, link)).toBe(text);
    expect(Serializr.fromJson(text, link)).toEqual(value);
    // The padding may get lost on the way, because `atob` also accepts a text without its `=`
    // signs.
    expect(Serializr.fromJson(text.replaceAll('%3D', ''), link)).toEqual(value);
  });

  it('gives nothing for nothing, and for a broken text unless told to be strict', () => {
    expect(Serializr.toJson(undefined, link)).toBeUndefined();
    // Without `uri` the `%3D` stays in the text, `atob` throws at the percent sign, and the
    // failure turns into undefined.
    expect(Serializr.fromJson('eyJhIjoxfQ%3D%3D', { b64: true })).toBeUndefined();
    expect(Serializr.fromJson(null)).toBeUndefined();
    expect(() => Serializr.fromJson('{', { strict: true })).toThrow(SyntaxError);
  });

  it('revives texts that are a date with a time, and no others', () => {
    const text = JSON.stringify({
      local: '2021-03-04T10:00:00',
      blank: '2021-03-04 10:00:00',
      zoned: ['2021-03-04T10:00:00.5Z'],
      day: '2021-03-04',
      note: '2021-03-04 10:00:00 letto dal tecnico',
    });
    // A text without a zone is read as local time, so the expected date is built from local parts.
    // Month 2 is March.
    const morning = new Date(2021, 2, 4, 10);
    expect(Serializr.fromJson(text)).toEqual({
      local: morning,
      blank: morning,
      zoned: [new Date(Date.UTC(2021, 2, 4, 10, 0, 0, 500))],
      day: '2021-03-04',
      note: '2021-03-04 10:00:00 letto dal tecnico',
    });
    expect(Serializr.fromJson(text, { skipDates: true })).toEqual(JSON.parse(text));
  });
});
