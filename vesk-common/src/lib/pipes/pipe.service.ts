import { CurrencyPipe, DatePipe, DecimalPipe, I18nSelectPipe } from '@angular/common';
import { Injectable, LOCALE_ID, inject } from '@angular/core';
import { toDate } from '@vesk-common/helpers';
import { BooleanPipe, BooleanPipeOptions } from './boolean.pipe';
import { formatted } from './formatted';

export enum VeskPipes {
  Date = 1,
  Currency = 2,
  I18nSelect = 3,
  Boolean = 4,
  Decimal = 5,
}

/** Gives the text that a table, a detail and their search show for a value. */
export interface VeskFormatter {
  transform(value: unknown): string | null;
}

/** What `createPipe` takes after each kind. */
export interface FormatterArguments {
  [VeskPipes.Date]: [format?: string];
  [VeskPipes.Currency]: [code?: string];
  [VeskPipes.I18nSelect]: [texts: Record<string, string>];
  [VeskPipes.Boolean]: [options?: BooleanPipeOptions];
  [VeskPipes.Decimal]: [digits?: string, locale?: string];
}

type Formats = {
  [K in VeskPipes]: (value: never, ...args: FormatterArguments[K]) => string | null;
};

/** Makes the formatters of columns and fields, all in the app's locale. */
@Injectable({ providedIn: 'root' })
export class VeskPipeService {
  private readonly locale = inject(LOCALE_ID);
  private readonly date = new DatePipe(this.locale);
  private readonly currency = new CurrencyPipe(this.locale, 'EUR');
  private readonly select = new I18nSelectPipe();
  private readonly boolean = new BooleanPipe();
  private readonly decimal = new DecimalPipe(this.locale);

  private readonly formats: Formats = {
    [VeskPipes.Date]: (value: Date | string | null, format) =>
      formatted(value, () => this.date.transform(toDate(value), format)),
    [VeskPipes.Currency]: (value: number | null, code) =>
      formatted(value, () => this.currency.transform(value, code)),
    [VeskPipes.I18nSelect]: (value: string | null, texts) => this.select.transform(value, texts),
    [VeskPipes.Boolean]: (value: unknown, options) => this.boolean.transform(value, options),
    [VeskPipes.Decimal]: (value: number | null, digits, locale) =>
      formatted(value, () => this.decimal.transform(value, digits, locale)),
  };

  createPipe<K extends VeskPipes>(kind: K, ...args: FormatterArguments[K]): VeskFormatter {
    const format = this.formats[kind];
    return format && { transform: (value) => format(value as never, ...args) };
  }
}
