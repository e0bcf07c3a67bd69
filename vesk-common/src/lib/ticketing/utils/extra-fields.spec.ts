import { AidFieldDefinition } from '../models/motivi-reclamo';
import { groupExtraFields, storedFieldValues } from './extra-fields';

const field = (name: string, more: Partial<AidFieldDefinition> = {}): AidFieldDefinition => ({
  name,
  caption: name,
  ...more,
});
const TYPE = { idMotivoReclamo: 1, useFieldDefinition: true };
const MASTER = { ...TYPE, motivoGuid: 'a', idtMaster: 10 };

describe('the sections of extra fields', () => {
  const fields = [
    field('c', { category: 'Sopralluogo' }),
    field('b', { category: 'guasto', ordinalPosition: 2 }),
    field('è', { category: 'Guasto', ordinalPosition: 1 }),
    field('a', { category: 'guasto', ordinalPosition: 2 }),
    field('x', { category: 'Guasto', hidden: true }),
    field('d'),
  ];
  const names = (...args: Parameters<typeof groupExtraFields>) =>
    groupExtraFields(...args).map(({ category, fields }) => [category, ...fields.map(({ name }) => name)]);

  it('follow the category, the place and the caption', () => {
    expect(names(fields, TYPE)).toEqual([
      ['guasto', 'a', 'b', 'è'],
      ['Informazioni aggiuntive', 'd'],
      ['Sopralluogo', 'c'],
    ]);
  });

  it('are one for a master workflow, and none without fields', () => {
    expect(names(fields, MASTER)).toEqual([['Informazioni aggiuntive', 'c', 'd', 'è', 'a', 'b']]);
    expect(names(null, TYPE)).toEqual([]);
  });
});

it.each<[string, Partial<AidFieldDefinition>, unknown, unknown]>([
  ['a choice by its number', { hasChoice: true, evaluatedChoice: { 1: 'SI' } }, 1, '1'],
  ['no choice', { hasChoice: true, evaluatedChoice: { 1: 'SI' } }, null, null],
  ['a number', { dataType: 'int' }, 0, 0],
  ['a number as text', { dataType: 'int' }, '12', 12],
  ['a checkbox', { dataType: 'bit' }, false, false],
  ['an emptied text', {}, '', ''],
])('a stored field: %s', (_, definition, stored, held) => {
  expect(storedFieldValues([field('Codice', definition)], { CODICE: stored, Altro: 1 })).toEqual({
    Codice: held,
  });
});

it('leaves a field alone that the request does not hold', () => {
  expect(storedFieldValues([field('Codice')], null)).toEqual({});
});
