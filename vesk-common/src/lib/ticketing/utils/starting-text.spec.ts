/*
 * Checks the text that a subject or description starts with: the given one, else null if the
 * customer can write, or the type's name if not.
 */
import { startingText } from './starting-text';

it.each([
  ['what the page gives', 'Trasloco', false, 'Trasloco'],
  ['what the page gives, also where nobody can write', 'Trasloco', true, 'Trasloco'],
  ['nothing', null, false, null],
  ['the name of the type, where nobody can write', '', true, 'Voltura'],
])('a text starts with %s', (_, given, isFixed, text) => {
  expect(startingText(given, isFixed, { idMotivoReclamo: 1, descrizione: 'Voltura' })).toBe(text);
});

it('fits where nobody can shorten it', () => {
  // Only the fixed field is cut to 3 letters; a customer can shorten the other one.
  const type = { idMotivoReclamo: 1, descrizione: 'Voltura' };
  expect(startingText(null, true, type, 3)).toBe('Vol');
  expect(startingText('Voltura', false, type, 3)).toBe('Voltura');
});

it('is never empty where nobody can write', () => {
  expect(startingText(null, true, { idMotivoReclamo: 1 })).toBe('-');
});
