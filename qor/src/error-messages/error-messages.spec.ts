import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ValidationErrors, Validators } from '@angular/forms';
import { ErrorMessages, QorErrorMessagesService } from './error-messages.service';

const own: ErrorMessages = { required: () => 'Scegli una sede', '*': () => 'Controlla la sede' };

it.each<[ValidationErrors, ErrorMessages | null, string]>([
  [{ required: true }, null, 'Campo obbligatorio'],
  [{ required: true }, own, 'Scegli una sede'],
  [{ email: true }, own, 'Inserisci un indirizzo email valido'],
  [{ taken: true }, own, 'Controlla la sede'],
  [{ taken: true }, null, 'Valore non valido'],
  [{ taken: true, email: true }, null, 'Inserisci un indirizzo email valido'],
  [
    { required: true, matDatepickerParse: { text: '31/02' } },
    own,
    'Data non valida. Scrivila come 31/12/2026',
  ],
  [{ equals: false }, null, 'I valori non corrispondono'],
  [{ custom: { text: 'IBAN sconosciuto' } }, own, 'IBAN sconosciuto'],
  [{ number: { unreadable: true } }, null, 'Numero non valido'],
  [new FormControl('ab', Validators.maxLength(1)).errors!, null, 'Inserisci al massimo 1 carattere'],
  [new FormControl(7, Validators.max(5)).errors!, null, 'Il valore massimo è 5'],
])('%o with the texts %o: %s', (errors, texts, text) => {
  expect(TestBed.inject(QorErrorMessagesService).text(errors, texts)).toBe(text);
});

it('a text that a feature sets replaces the earlier one, also where it is shown', () => {
  const messages = TestBed.inject(QorErrorMessagesService);
  const shown = computed(() => messages.text({ minFatture: 2 }));
  expect(shown()).toBe('Valore non valido');
  messages.setMessageFactory('minFatture', (count: number) => `Almeno ${count}`);
  messages.setMessageFactory('minFatture', (count: number) => `Selezionare almeno ${count} fatture`);
  expect(shown()).toBe('Selezionare almeno 2 fatture');
  expect(messages.getMessageFactory('minFatture')(3)).toBe('Selezionare almeno 3 fatture');
  expect(messages.getMessageFactory('maxFatture')()).toBe('Valore non valido');
});
