import { Injectable, signal, untracked } from '@angular/core';
import { ValidationErrors } from '@angular/forms';
import { toTypedNumber } from '../number/number-text';

/** Functions that make the text of an error from its value, by the key of the error. "*" stands for any other key. */
export type ErrorMessages = Record<string, (error: never) => string>;

const letters = (count: number) => `${count} ${count === 1 ? 'carattere' : 'caratteri'}`;

const WHOLE_NUMBER = 'Inserisci un numero intero';
const atLeast = ({ min }: { min: number }) => `Il valore minimo è ${toTypedNumber(min)}`;
const atMost = ({ max }: { max: number }) => `Il valore massimo è ${toTypedNumber(max)}`;

const day = (date: Date) => date.toLocaleDateString('it');

/** These errors come first: the typed text can't be read, so other errors would only confuse. */
const UNREADABLE = ['matDatepickerParse', 'number'];

const MESSAGES: ErrorMessages = {
  required: () => 'Campo obbligatorio',
  email: () => 'Inserisci un indirizzo email valido',
  equals: () => 'I valori non corrispondono',
  cfisc: () => 'Codice fiscale non valido. Ha 16 caratteri, come RSSMRA80A01H501U',
  partitaIva: () => 'Partita IVA non valida. Ha 11 cifre',
  min: atLeast,
  max: atMost,
  lessThanMin: atLeast,
  greaterThanMax: atMost,
  minlength: ({ requiredLength }: { requiredLength: number }) =>
    `Inserisci almeno ${letters(requiredLength)}`,
  maxlength: ({ requiredLength }: { requiredLength: number }) =>
    `Inserisci al massimo ${letters(requiredLength)}`,
  number: ({ integer, decimal }: { integer?: boolean; decimal?: boolean }) =>
    integer ? WHOLE_NUMBER : decimal ? 'Il numero ha troppi decimali' : 'Numero non valido',
  notInteger: () => WHOLE_NUMBER,
  matDatepickerParse: () => 'Data non valida. Scrivila come 31/12/2026',
  matDatepickerMin: ({ min }: { min: Date }) => `La prima data possibile è il ${day(min)}`,
  matDatepickerMax: ({ max }: { max: Date }) => `L’ultima data possibile è il ${day(max)}`,
  fromIsGreaterThanTo: () => 'Il primo giorno viene dopo l’ultimo',
  matDatepickerFilter: () => 'Questa data non può essere scelta',
  unchecked: () => 'Non siamo riusciti a controllare questo dato, riprova',
  custom: ({ text = '' }: { text?: string }) => text,
  customError: (text: string) => text,
  '*': () => 'Valore non valido',
};

/** The text of each kind of error. A field can have texts of its own. */
@Injectable({ providedIn: 'root' })
export class QorErrorMessagesService {
  private readonly messages = signal(MESSAGES);

  /** Sets the text of an error for the whole app, also where it is shown already. */
  setMessageFactory<E>(key: string, factory: (error: E) => string): void {
    // Forms may be created inside a computed signal, where other signals can only be written untracked.
    untracked(() => this.messages.update((messages) => ({ ...messages, [key]: factory })));
  }

  /** The function for "*" if the key has none. */
  getMessageFactory(key: string): (error?: unknown) => string {
    const messages = this.messages();
    return (messages[key] ?? messages['*']) as (error?: unknown) => string;
  }

  /** One text for a field's errors. The field's `own` texts replace those of the same keys. */
  text(errors: ValidationErrors, own: ErrorMessages | null = null): string {
    const messages = { ...this.messages(), ...own };
    const keys = [...UNREADABLE, ...Object.keys(errors)];
    const key = keys.find((name) => name in errors && messages[name]) ?? '*';
    return (messages[key] as (error: unknown) => string)(errors[key]);
  }
}
