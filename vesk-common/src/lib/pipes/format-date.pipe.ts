import { formatDate } from '@angular/common';
import { LOCALE_ID, Pipe, PipeTransform, inject } from '@angular/core';
import { jsonReviveDates } from '@qor/http/json-dates';
import { formatted } from './formatted';

@Pipe({ name: 'formatDate' })
export class FormatDatePipe implements PipeTransform {
  private readonly locale = inject(LOCALE_ID);

  transform(value: Date | string | number | null | undefined, pattern = 'dd/MM/yyyy'): string | null {
    const date = jsonReviveDates(value, 'datetime') as typeof value;
    return date ? formatted(value, () => formatDate(date, pattern, this.locale)) : null;
  }
}
