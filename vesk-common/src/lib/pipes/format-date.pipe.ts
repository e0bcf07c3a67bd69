import { Pipe, PipeTransform } from '@angular/core';
import { dateFormat } from './values';

/** For pages that embed widgets: a date in a form of their own. The app writes dates with `valueText`. */
@Pipe({ name: 'formatDate' })
export class FormatDatePipe implements PipeTransform {
  transform(value: Date | string | number | null | undefined, pattern = 'dd/MM/yyyy'): string | null {
    return value ? dateFormat(pattern).transform(value) : null;
  }
}
