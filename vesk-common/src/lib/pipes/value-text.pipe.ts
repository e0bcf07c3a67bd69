/*
 * Lets a template write a value in one of the shared formats of `VALUES`, chosen by its key.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { VALUES, ValueKind } from './values';

/** `{{ fattura.importo | valueText: 'money' }}` */
@Pipe({ name: 'valueText' })
export class ValueTextPipe implements PipeTransform {
  transform(value: unknown, kind: ValueKind): string | null {
    return VALUES[kind].transform(value);
  }
}
