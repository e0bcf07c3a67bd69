import { Injectable, Provider } from '@angular/core';
import {
  DateFnsAdapter,
  MAT_DATE_FNS_FORMATS,
  provideDateFnsAdapter,
} from '@angular/material-date-fns-adapter';
import { DateAdapter, MAT_DATE_LOCALE, MatDateFormats } from '@angular/material/core';
import { MatDatepickerIntl } from '@angular/material/datepicker';
import { it } from 'date-fns/locale/it';

const LABELS: Partial<MatDatepickerIntl> = {
  calendarLabel: 'Calendario',
  openCalendarLabel: 'Apri il calendario',
  closeCalendarLabel: 'Chiudi il calendario',
  prevMonthLabel: 'Mese precedente',
  nextMonthLabel: 'Mese successivo',
  prevYearLabel: 'Anno precedente',
  nextYearLabel: 'Anno successivo',
  prevMultiYearLabel: '24 anni precedenti',
  nextMultiYearLabel: '24 anni successivi',
  switchToMonthViewLabel: 'Scegli il giorno',
  switchToMultiYearViewLabel: 'Scegli il mese e l’anno',
};

/** "yy" comes first, because "yyyy" would read a typed "26" as the year 26. */
const FORMATS: MatDateFormats = { ...MAT_DATE_FNS_FORMATS, parse: { dateInput: ['dd/MM/yy', 'dd/MM/yyyy'] } };

/** A day with slashes. The year has two or four digits. */
const DAY = /^\d\d?\/\d\d?\/(\d\d|\d{4})$/;

/**
 * Also reads days typed with points, hyphens or blanks, or without separators, because the numeric keyboards of phones
 * have no "/". All other texts are invalid: the adapter of the library would read "1512" as the year 1512.
 */
@Injectable()
class ItalianDateAdapter extends DateFnsAdapter {
  override parse(value: unknown, format: string | string[]): Date | null {
    if (typeof value !== 'string') {
      return super.parse(value, format);
    }
    const text = withSlashes(value);
    return !text || DAY.test(text) ? super.parse(text, format) : this.invalid();
  }
}

function withSlashes(typed: string): string {
  const text = typed.trim();
  return /^(\d{6}|\d{8})$/.test(text)
    ? `${text.slice(0, 2)}/${text.slice(2, 4)}/${text.slice(4)}`
    : text.replace(/[.\s-]+/g, '/');
}

/** For components with a date field: a typed 05/03/2024 is the 5th of March. */
export const ITALIAN_DATES: Provider[] = [
  provideDateFnsAdapter(FORMATS),
  { provide: DateAdapter, useClass: ItalianDateAdapter },
  { provide: MAT_DATE_LOCALE, useValue: it },
  { provide: MatDatepickerIntl, useFactory: () => Object.assign(new MatDatepickerIntl(), LABELS) },
];
