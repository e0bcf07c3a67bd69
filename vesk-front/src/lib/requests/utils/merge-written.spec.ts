/*
 * Checks the three-way merge of what was written, what the request says now, and the versions
 * known before. Each case passes these to `mergeWritten` and compares the merged values with the
 * places reported as renewed or replaced. The last two arguments say whether the request can still
 * be written, and whether the customer has the text before them.
 */
import { mergeWritten } from './merge-written';

const FOUND = 'Gira';
const SENT = 'Non gira';
const NOTE = 'request.note';

// The columns after the title are: written, now, expected value, renewed, replaced. `FOUND` is the
// first known version, so text equal to it counts as untouched, unless the request now has another
// known version, as in the third row.
it.each<[string, unknown, unknown, unknown, string[], string[]]>([
  ['stays where nothing else changed', 'Fermo', FOUND, 'Fermo', [], []],
  ['stays where it was sent, and written on', 'Fermo', SENT, 'Fermo', [], []],
  ['is as it was before by choice', FOUND, SENT, FOUND, [], []],
  ['takes over what was changed elsewhere alone', FOUND, 'Perde', 'Perde', [NOTE], []],
  ['gives way, and is told, where both changed', 'Fermo', 'Perde', 'Perde', [NOTE], [NOTE]],
  ['is the same as elsewhere', 'Perde', 'Perde', 'Perde', [], []],
])('what was written %s', (_, written, now, value, renewed, replaced) => {
  // `subjects` is the same on all sides, so it must never be reported.
  const inGroup = (note: unknown) => ({ request: { note, subjects: [5, 9] } });
  const merged = mergeWritten(inGroup(written), inGroup(now), [FOUND, SENT].map(inGroup), true);
  expect(merged).toEqual({ values: inGroup(value), isWritten: value !== now, renewed, replaced });
});

// Field `a` changed on both sides and keeps the written text, `b` was changed elsewhere only, and
// `c` is still as it was known.
it('what the customer has before them stays where both changed, and what it replaces is told', () => {
  const merged = mergeWritten(
    { a: 'Fermo', b: FOUND, c: 'Fermo' },
    { a: 'Perde', b: 'Perde', c: FOUND },
    [{ a: FOUND, b: FOUND, c: FOUND }],
    true,
    true,
  );
  expect(merged).toEqual({
    values: { a: 'Fermo', b: 'Perde', c: 'Fermo' },
    isWritten: true,
    renewed: ['b'],
    replaced: ['a'],
  });
});

// Both fields fall back to the current text, but `b` was written as it was first known, so nothing
// of it is lost.
it('what was written can not go on once the request has moved on, and only that is told', () => {
  const merged = mergeWritten(
    { a: 'Fermo', b: SENT },
    { a: FOUND, b: FOUND },
    [{ a: FOUND, b: SENT }],
    false,
  );
  expect(merged).toMatchObject({ values: { a: FOUND, b: FOUND }, isWritten: false, replaced: ['a'] });
});

describe('an address', () => {
  const ROMA = { Toponimo: 'ROMA', Civico: '7', CAP: '41012' };
  const MILANO = { ...ROMA, Toponimo: 'MILANO' };
  const merge = (written: object | undefined, isBeforeThem: boolean) => {
    const [before, now] = [ROMA, MILANO].map((address) => ({ specializedForm: address }));
    return mergeWritten({ specializedForm: written }, now, [before], true, isBeforeThem);
  };

  // Written is number 9 in ROMA, now it is 7 in MILANO. Merging by part would give 9 in MILANO, an
  // address nobody entered. `replaced` names the part that the losing side had changed: the town
  // or the number.
  it.each([
    ['stays together', true, { ...ROMA, Civico: '9' }, 'Toponimo'],
    ['gives way together', false, MILANO, 'Civico'],
  ])('%s where both changed a part of it', (_, isBeforeThem, specializedForm, replaced) => {
    expect(merge({ ...ROMA, Civico: '9' }, isBeforeThem)).toMatchObject({
      values: { specializedForm },
      replaced: [`specializedForm.${replaced}`],
    });
  });

  // An undefined form is compared through the first known version, so only `Toponimo` is renewed.
  it('comes in where nobody has written', () => {
    expect(merge(undefined, true)).toEqual({
      values: { specializedForm: MILANO },
      isWritten: false,
      renewed: ['specializedForm.Toponimo'],
      replaced: [],
    });
  });
});

// Values are compared as text, so 50 equals '50'. No version is known here, so any difference
// would be reported.
it('numbers and dates are the same as texts', () => {
  const date = new Date(2026, 11, 1);
  const merged = mergeWritten({ n: 50, date }, { n: '50', date: '2026-12-01T00:00:00' }, [], true);
  expect(merged).toMatchObject({ isWritten: false, renewed: [], replaced: [] });
});
