/*
 * Checks how extra fields are grouped into sections, and how stored values find their way back
 * into a form. The second part runs `storedFieldValues` and `dynamicFormFields` one after the
 * other, so it covers the names and the conversion of values together.
 */
import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { dynamicFormFields } from '../../custom-input/dynamic-form-field';
import { AidFieldDefinition } from '../models/motivi-reclamo';
import { groupExtraFields, storedFieldValues } from './extra-fields';

const field = (name: string, more: Partial<AidFieldDefinition> = {}): AidFieldDefinition => ({
  name,
  caption: name,
  ...more,
});
/**
 * Months count from 0, so this is 1 February 2026, local time.
 */
const DAY = new Date(2026, 1, 1);
const TYPE = { idMotivoReclamo: 1, useFieldDefinition: true };
/**
 * A type counts as a master only with both a GUID and an `idtMaster` of 10.
 */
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

  it('are sorted by category, position and caption', () => {
    // The collator puts "guasto" before "Guasto", so a and b come before è although its position
    // is lower. The section takes the spelling of its first field, and the hidden x is dropped.
    expect(names(fields, TYPE)).toEqual([
      ['guasto', 'a', 'b', 'è'],
      ['Informazioni aggiuntive', 'd'],
      ['Sopralluogo', 'c'],
    ]);
  });

  it('are one for a master workflow, and none without fields', () => {
    // With one shared category, position decides first: c and d have none and count as 0, then è
    // with 1, then a and b with 2, by caption.
    expect(names(fields, MASTER)).toEqual([['Informazioni aggiuntive', 'c', 'd', 'è', 'a', 'b']]);
    expect(names(null, TYPE)).toEqual([]);
  });
});

// The columns are the definition, the stored value and what the form then holds. A lone point is a
// decimal point ("1.500" is 1.5), but with a comma the points group thousands ("1.234,5" is
// 1234.5).
it.each<[string, Partial<AidFieldDefinition>, unknown, unknown]>([
  ['a choice by its number', { hasChoice: true, evaluatedChoice: { 1: 'SI' } }, 1, '1'],
  ['a choice by its flag', { hasChoice: true, evaluatedChoice: { false: 'NO' } }, false, 'false'],
  ['a choice by its day', { hasChoice: true, evaluatedChoice: { '2026-02-01': '' } }, DAY, '2026-02-01'],
  [
    'a choice by its time',
    { hasChoice: true, evaluatedChoice: { '2026-02-01T09:00:00': '' } },
    new Date(2026, 1, 1, 9),
    '2026-02-01T09:00:00',
  ],
  ['no choice', { hasChoice: true, evaluatedChoice: { 1: 'SI' } }, null, null],
  ['a number', { dataType: 'int' }, 0, 0],
  ['a number as text', { dataType: 'int' }, '12', 12],
  ['a decimal number as text', { dataType: 'decimal' }, '1.500', 1.5],
  ['one that was typed', { dataType: 'decimal' }, '1.234,5', 1234.5],
  ['a day without its time', { dataType: 'date' }, '2026-03-05', new Date(2026, 2, 5)],
  ['a checkbox', { dataType: 'bit' }, false, false],
  ['an emptied text', {}, '', null],
])('a stored field: %s', (_, definition, stored, held) => {
  const fields = [field('Codice', definition)];
  // `CODICE` must match `Codice` despite its case, and `Altro`, which has no definition, must not
  // reach the form.
  const values = storedFieldValues(fields, { CODICE: stored, Altro: 1 });
  const form = dynamicFormFields(TestBed.inject(QorFormBuilder), fields, null, values);
  expect(form.getRawValue()).toEqual({ Codice: held });
});

it('returns no value for a field that the request lacks', () => {
  // The name is left out altogether, whereas a field stored as null keeps its key.
  expect(storedFieldValues([field('Codice')], null)).toEqual({});
});
