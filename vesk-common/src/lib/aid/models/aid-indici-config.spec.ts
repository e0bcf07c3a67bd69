/*
 * Checks how extra fields are mapped to fields of a detail, and which of them get a date pipe.
 */
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { VeskPipeService } from '@vesk-common/pipes';
import { mapAidIndiciConfigDetailSource } from './aid-indici-config';

it('extra fields become fields of a detail, and those whose type holds "date" show dates', () => {
  TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: 'it' }] });
  // "SmallDateTime" matches "date" only because the case is ignored. A null type must not throw
  // and gets no pipe.
  const configurations = ['SmallDateTime', 'nvarchar', null].map((fieldType) => ({
    fieldName: 'ScadenzaBonus',
    label: 'Scadenza bonus',
    fieldType,
  }));
  const fields = mapAidIndiciConfigDetailSource(configurations, TestBed.inject(VeskPipeService));
  expect(fields[0]).toMatchObject({
    fieldRef: 'aidIndici_ScadenzaBonus',
    label: 'Scadenza bonus',
    prop: 'aidIndici.ScadenzaBonus',
    groupId: 'aidIndici',
  });
  // Month 2 is March, as months count from 0, and the Italian short format gives 05/03/26.
  const shown = fields.map(({ pipe }) => pipe?.transform(new Date(2026, 2, 5)));
  expect(shown).toEqual(['05/03/26', undefined, undefined]);
  // Without the pipe service even the date field has no pipe.
  expect(mapAidIndiciConfigDetailSource(configurations)[0].pipe).toBeUndefined();
});
