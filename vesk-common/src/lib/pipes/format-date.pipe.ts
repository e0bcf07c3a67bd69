import { Pipe, PipeTransform } from '@angular/core';
import { dateFormat } from './values';

/** A date for use in a sentence, with four digits of the year. */
@Pipe({ name: 'formatDate' })
export class FormatDatePipe implements PipeTransform {
  transform(value: Date | string | number | null | undefined, pattern = 'dd/MM/yyyy'): string | null {
    return value ? dateFormat(pattern).transform(value) : null;
  }
}
