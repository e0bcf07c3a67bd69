/*
 * Tests the operations on tags held as hexadecimal text, then the selection of records built on
 * them.
 */
import { checkStickers } from '@vesk-common/stickers/utils/check-stickers';
import { createStickersQueryParam } from '@vesk-common/graphql/graph-ql-utils';
import { hexAnd, hexBitmask, hexEquals, hexExcludesMask, hexFlags, hexMatchesMask, hexOr } from './hex';

describe('tag masks', () => {
  // Results are padded to blocks of eight digits: 'ABC' gives '00000abc', and a ninth digit widens
  // the result to sixteen. '80000000' covers the sign bit of 32-bit numbers. `hexEquals` ignores
  // leading zeros but not case.
  it.each([
    [hexOr, '1', '100000000', '0000000100000001'],
    [hexOr, '80000000', '0', '80000000'],
    [hexOr, 'ABC', '0', '00000abc'],
    [hexOr, '', '', ''],
    [hexAnd, 'ffffffff', '80000000', '80000000'],
    [hexAnd, '3', '6', '00000002'],
    [hexMatchesMask, '80000000', '80000000', true],
    [hexMatchesMask, '100000000', '1', false],
    [hexMatchesMask, '5', '', true],
    [hexExcludesMask, '3', '4', true],
    [hexExcludesMask, '80000000', '80000000', false],
    [hexExcludesMask, '100000000', '1', true],
    [hexEquals, '1', '000000001', true],
    [hexEquals, '', '0', true],
    [hexEquals, 'A', 'a', false],
  ])('%o of "%s" and "%s" is %o', (operation, text, other, result) => {
    expect(operation(text, other)).toBe(result);
  });

  // 5 is 4 + 1, so three bits come out, each as wide as the padded mask. Joining no masks gives
  // '0', not an empty text.
  it('splits a mask into bits from the highest to the lowest, and joins masks', () => {
    expect(hexFlags('100000005')).toEqual(['0000000100000000', '0000000000000004', '0000000000000001']);
    expect(hexFlags('80000000')).toEqual(['80000000']);
    expect(hexFlags('')).toEqual([]);
    expect(hexBitmask(['1', '100000000'])).toBe('0000000100000001');
    expect(hexBitmask([])).toBe('0');
  });

  // Tags '3' hold bits 1 and 2, so excluding '2' rejects a record that the included '1' would let
  // through.
  it.each([
    [undefined, undefined, true, '0|0'],
    [{ stickersIncluded: ['1'] }, '3', true, '00000001|0'],
    [{ stickersIncluded: ['1'], stickersExcluded: ['2'] }, '3', false, '00000001|00000002'],
    [{ stickersIncluded: ['100000000'] }, '1', false, '0000000100000000|0'],
    [{ stickersIncluded: ['1'] }, null, false, '00000001|0'],
    [{ stickersExcluded: ['1'] }, '', true, '0|00000001'],
    [{ stickersIncluded: ['4'], stickersExcluded: ['1', '2'] }, '4', true, '00000004|00000003'],
  ])('selects %o among records tagged "%s": %s, asked as "%s"', (selection, tags, passes, query) => {
    expect(checkStickers(selection, tags)).toBe(passes);
    // The query puts included before excluded, with '0' for an absent side; '1' and '2' join to 3.
    expect(createStickersQueryParam(selection)).toBe(query);
  });
});
