import { Injectable, signal, untracked } from '@angular/core';
import { ValidationErrors } from '@angular/forms';
import { toTypedNumber } from '../number/number-text';

/** Texts by the key of the error, each made of what the validator tells about it. "*" stands for any other key. */
export type ErrorMessages = Record<string, (error: never) => string>;

const letters = (count: number) => `${count} ${count === 1 ? 'carattere' : 'caratteri'}`;

const WHOLE_NUMBER = 'Inserisci un numero intero';
const atLeast = ({ min }: { min: number }) => `Il valore minimo è ${toTypedNumber(min)}`;
const atMost = ({ max }: { max: number }) => `Il valore massimo è ${toTypedNumber(max)}`;

const day = (date: Date) => date.toLocaleDateString('it');

/** What can't be read leaves no value, or a strange one: other errors would only confuse. */
const UNREADABLE = ['matDatepickerParse', 'number'];

const MESSAGES: ErrorMessages = {
  required: () => 'Campo obbligatorio',
  email: () => 'Inserisci un indirizzo email valido',
  equals: () => 'I valori non corrispondono',
  cfisc: () => 'Codice fiscale non valido',
  partitaIva: () => 'Partita IVA non valida',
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
  matDatepickerParse: () => 'Data non valida',
  matDatepickerMin: ({ min }: { min: Date }) => `La prima data possibile è il ${day(min)}`,
  matDatepickerMax: ({ max }: { max: Date }) => `L’ultima data possibile è il ${day(max)}`,
  matDatepickerFilter: () => 'Questa data non può essere scelta',
  unchecked: () => 'Il controllo non è riuscito, riprova',
  custom: ({ text = '' }: { text?: string }) => text,
  customError: (text: string) => text,
  '*': () => 'Valore non valido',
};

/** What the app says of each kind of error. Fields bring texts of their own where these say too little. */
@Injectable({ providedIn: 'root' })
export class QorErrorMessagesService {
  private readonly messages = signal(MESSAGES);

  /** For the whole app. Texts that are on the screen follow. */
  setMessageFactory<E>(key: string, factory: (error: E) => string): void {
    // Forms are also made in the middle of a drawing.
    untracked(() => this.messages.update((messages) => ({ ...messages, [key]: factory })));
  }

  /** That of "*" for a key without one. */
  getMessageFactory(key: string): (error?: unknown) => string {
    const messages = this.messages();
    return (messages[key] ?? messages['*']) as (error?: unknown) => string;
  }

  /** One text for a field's errors. `own` are the field's texts; they go before those of the same key here. */
  text(errors: ValidationErrors, own: ErrorMessages | null = null): string {
    const messages = { ...this.messages(), ...own };
    const keys = [...UNREADABLE, ...Object.keys(errors)];
    const key = keys.find((name) => name in errors && messages[name]) ?? '*';
    return (messages[key] as (error: unknown) => string)(errors[key]);
  }
}
