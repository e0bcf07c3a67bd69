import { Injectable } from '@angular/core';
import { ValidationErrors } from '@angular/forms';

/** The texts of common errors, for fields that bring none of their own. */
@Injectable({ providedIn: 'root' })
export class DaloErrorMessagesService {
  private readonly texts: Record<string, string> = {
    required: 'Campo obbligatorio',
    email: 'Inserisci un indirizzo email valido',
    equals: 'I valori non corrispondono',
    cfisc: 'Codice fiscale non valido',
    partitaIva: 'Partita IVA non valida',
  };

  text(errors: ValidationErrors): string {
    const key = Object.keys(this.texts).find((name) => errors[name]);
    return key ? this.texts[key] : 'Valore non valido';
  }
}
