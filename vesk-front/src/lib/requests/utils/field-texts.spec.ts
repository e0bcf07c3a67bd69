/*
 * Checks how the values of a form become one quoted sentence. A form with a nested group goes
 * through `fieldTexts`, which gives label and text by place, and `quoteFields` then joins these in
 * the order of the places asked for.
 */
import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { fieldTexts, quoteFields } from './field-texts';

/**
 * Values are indexes: `PIAZZA` is 1. Choices are compared strictly, so a stored '1' has to become
 * a number first.
 */
const items = (...labels: string[]) => labels.map((label, value) => ({ value, label }));
/**
 * Value and label are equal, which lets a value outside the list, such as `CARPI`, be shown as it
 * is.
 */
const names = (...labels: string[]) => labels.map((label) => ({ value: label, label }));

it('fields are told by their labels, with what their customer reads there', () => {
  const form = TestBed.inject(QorFormBuilder);
  const group = form.group({
    text: form.input(null, 'Indirizzo'),
    day: form.date(null, 'Dal'),
    sum: form.number(null, 'Importo'),
    own: form.group({
      kind: form.select(null, 'Tipo', items('VIA', 'PIAZZA'), { holds: 'number' }),
      holder: form.select(null, 'Intestatario', items('MARIA')),
      town: form.select(null, 'Località', names('MODENA')),
      sites: form.selectMultiple(null, 'Sedi', items('A', 'B', 'C', 'D', 'E')),
    }),
    note: form.lines(null, 'Nota'),
    secret: form.input(null, 'Segreto', { hidden: true }),
  });
  // `secret` is asked for by hand, because hidden fields have no entry; such a place is skipped.
  const quote = (values: object) => {
    const texts = fieldTexts(group, values);
    return quoteFields(texts, [...Object.keys(texts), 'secret']);
  };
  const typed = { text: 'ROMA', day: '2026-12-05T00:00:00', sum: '4.5', secret: 'x' };
  expect(quote(typed)).toBe('Indirizzo «ROMA», Dal «05/12/2026», Importo «4,5»');
  // Lists of another choice are not here: their names say what they mean, their numbers don't.
  expect(quote({ own: { kind: '1', town: 'CARPI' } })).toBe('Tipo «PIAZZA», Località «CARPI»');
  // No item has the value 501, so that field is empty and left out beside a filled one.
  expect(quote({ own: { holder: 501, sites: [0, 1, 2, 3, 4] } })).toBe('Sedi «A, B, C, D e altro»');
  const all = { ...typed, own: { kind: 0, town: 'MODENA' } };
  // Five fields are filled, so the fifth, `town`, becomes "e altro".
  expect(quote(all)).toBe('Indirizzo «ROMA», Dal «05/12/2026», Importo «4,5», Tipo «VIA» e altro');
  // The note comes sixth, but over 40 letters keep it in.
  expect(quote({ ...all, note: 'Parola '.repeat(9) })).toContain('Nota «Parola Parola');
  expect(quoteFields(fieldTexts(group, { own: { holder: 501 } }), ['own.holder'])).toBe('Intestatario');
});
