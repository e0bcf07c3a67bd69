/*
 * Makes a formatter from a kind and its further arguments. `createPipe` looks the kind up in
 * `formats`, where the entry is either a factory from `values` or a function that wraps a pipe in
 * an object with `transform`. `FormatterArguments` ties each kind to the arguments that the
 * compiler accepts for it.
 */
import { I18nSelectPipe } from '@angular/common';
import { Injectable } from '@angular/core';
import { BooleanPipe, BooleanPipeOptions } from './boolean.pipe';
import { VeskFormatter, dateFormat, moneyFormat, numberFormat } from './values';

export enum VeskPipes {
  Date = 1,
  Currency = 2,
  I18nSelect = 3,
  Boolean = 4,
  Decimal = 5,
}

/** Further arguments of `createPipe` for each kind. */
interface FormatterArguments {
  [VeskPipes.Date]: [format?: string];
  [VeskPipes.Currency]: [code?: string];
  [VeskPipes.I18nSelect]: [texts: Record<string, string>];
  [VeskPipes.Boolean]: [options?: BooleanPipeOptions];
  [VeskPipes.Decimal]: [digits?: string];
}

/**
 * Mapped over the enum, so a new kind doesn't compile until it has both its arguments and its
 * entry in `formats`.
 */
type Formats = { [K in VeskPipes]: (...args: FormatterArguments[K]) => VeskFormatter };

/** Makes formatters for single columns and fields. `VALUES` has the formatters that all screens share. */
@Injectable({ providedIn: 'root' })
export class VeskPipeService {
  private readonly select = new I18nSelectPipe();
  private readonly boolean = new BooleanPipe();

  private readonly formats: Formats = {
    [VeskPipes.Date]: dateFormat,
    [VeskPipes.Currency]: moneyFormat,
    // The texts are bound here, so that the result takes a value alone, like the other formatters.
    [VeskPipes.I18nSelect]: (texts) => ({
      transform: (value) => this.select.transform(value as string | null, texts),
    }),
    [VeskPipes.Boolean]: (options) => ({ transform: (value) => this.boolean.transform(value, options) }),
    [VeskPipes.Decimal]: numberFormat,
  };

  createPipe<K extends VeskPipes>(kind: K, ...args: FormatterArguments[K]): VeskFormatter {
    // A number that is no known kind gives undefined instead of an error.
    return this.formats[kind]?.(...args);
  }
}
