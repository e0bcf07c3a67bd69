import { mergeWritten } from './merge-written';

const FOUND = 'Gira';
const SENT = 'Non gira';

it.each<[string, unknown, unknown, unknown, unknown[]]>([
  ['stays where nothing else changed', 'Fermo', FOUND, 'Fermo', []],
  ['stays where it was sent, and written on', 'Fermo', SENT, 'Fermo', []],
  ['is as it was before by choice', FOUND, SENT, FOUND, []],
  ['takes over what was changed elsewhere alone', FOUND, 'Perde', 'Perde', []],
  ['gives way, and is told, where both changed', 'Fermo', 'Perde', 'Perde', ['Fermo']],
  ['is the same as elsewhere', 'Perde', 'Perde', 'Perde', []],
])('what was written %s', (_, written, now, value, replaced) => {
  const inGroup = (dettagli: unknown) => ({ request: { dettagli, subjects: [5, 9] } });
  const merged = mergeWritten(inGroup(written), inGroup(now), [FOUND, SENT].map(inGroup), true);
  expect([merged.values, merged.replaced]).toEqual([inGroup(value), replaced]);
  expect(merged.isWritten).toBe(value !== now);
});

it('what the customer has before them stays where both changed, and the other text is told', () => {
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
    isRenewed: true,
    replaced: ['Perde'],
  });
});

it('what was written can not go on once the request has moved on, and only that is told', () => {
  const merged = mergeWritten(
    { a: 'Fermo', b: SENT },
    { a: FOUND, b: FOUND },
    [{ a: FOUND, b: SENT }],
    false,
  );
  expect(merged).toMatchObject({ values: { a: FOUND, b: FOUND }, isWritten: false, replaced: ['Fermo'] });
});

it('numbers and dates are the same as texts', () => {
  const date = new Date(2026, 11, 1);
  const { isWritten, replaced } = mergeWritten(
    { n: 50, date },
    { n: '50', date: '2026-12-01T00:00:00' },
    [],
    true,
  );
  expect([isWritten, replaced]).toEqual([false, []]);
});
