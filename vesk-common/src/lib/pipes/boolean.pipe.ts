/*
 * Turns a value into the Italian words for yes and no by its truthiness, so 0 and an empty text
 * give "No".
 */
import { Pipe, PipeTransform } from '@angular/core';

export interface BooleanPipeOptions {
  /** Shows null as "Non specificato" instead of "No". */
  considerNull?: boolean;
  isFemale?: boolean;
}

@Pipe({ name: 'boolean' })
export class BooleanPipe implements PipeTransform {
  transform(value: unknown, { considerNull, isFemale }: BooleanPipeOptions = {}): string {
    // Strictly null: undefined still ends as "No", even with `considerNull`.
    if (considerNull && value === null) {
      return isFemale ? 'Non specificata' : 'Non specificato';
    }
    return value ? 'Sì' : 'No';
  }
}
