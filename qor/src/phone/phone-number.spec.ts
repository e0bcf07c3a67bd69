/*
 * Checks how typed numbers are joined with a prefix, split again for the field, and validated.
 */
import { countryPrefixes, isPhoneNumber, joinPhoneNumber, splitPhoneNumber } from './phone-number';

describe('phone numbers', () => {
  // Germany loses the leading zero, Italy and San Marino keep it. A prefix in the text, "+" or
  // "00", wins over the picked one.
  it.each([
    ['39', '333 123 4567', '+393331234567'],
    ['39', '06 1234567', '+39061234567'],
    ['378', '0549 882914', '+3780549882914'],
    ['49', '0171 1234567', '+491711234567'],
    ['39', '+44 7911 123456', '+447911123456'],
    ['39', '0044 7911 123456', '+447911123456'],
    ['39', '(+39) 333 1002001', '+393331002001'],
    ['39', '\u202A+39 333 1002001\u202C', '+393331002001'],
    ['39', ' ', ''],
    ['39', '0522 123456 int. 12', '0522 123456 int. 12'],
  ])('+%s and "%s" make one text', (prefix, typed, number) => {
    expect(joinPhoneNumber(prefix, typed)).toBe(number);
  });

  // A number without a prefix, or with one that isn't in the list, stays as it is under Italy.
  it.each([
    ['+39 333 1234567', '39', '3331234567'],
    ['0033612345678', '33', '612345678'],
    ['333 1234567', '39', '333 1234567'],
    ['+672 312345', '39', '+672 312345'],
  ])('%s opens under the prefix of its country', (number, prefix, typed) => {
    expect(splitPhoneNumber(number)).toEqual({ prefix, typed });
  });

  // "+39393331234567" has the prefix twice, which leaves 12 digits after the first. "+39347512" is
  // too short for a mobile phone, while "+39052242" just reaches 8 digits.
  it.each([
    ['+393331234567', true],
    ['333 1234567', true],
    ['+39393331234567', false],
    ['0522 123456 int. 12', false],
    ['+39', false],
    ['+39347512', false],
    ['+39052242', true],
  ])('%s is a number: %s', (text, isNumber) => {
    expect(isPhoneNumber(text)).toBe(isNumber);
  });

  it('Italy comes first, the others by name', () => {
    const names = countryPrefixes().map(({ name }) => name);
    expect(names.slice(0, 3)).toEqual(['Italia', 'Albania', 'Argentina']);
  });
});
