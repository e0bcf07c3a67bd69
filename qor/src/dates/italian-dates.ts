import { Provider } from '@angular/core';
import { MAT_DATE_FNS_FORMATS, provideDateFnsAdapter } from '@angular/material-date-fns-adapter';
import { MAT_DATE_LOCALE, MatDateFormats } from '@angular/material/core';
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

/** A year of two digits is one near today, tried first: read as a whole year, "26" would lie in antiquity. */
const FORMATS: MatDateFormats = { ...MAT_DATE_FNS_FORMATS, parse: { dateInput: ['dd/MM/yy', 'dd/MM/yyyy'] } };

/** For components with a date field: a typed 05/03/2024 is the 5th of March. */
export const ITALIAN_DATES: Provider[] = [
  provideDateFnsAdapter(FORMATS),
  { provide: MAT_DATE_LOCALE, useValue: it },
  { provide: MatDatepickerIntl, useFactory: () => Object.assign(new MatDatepickerIntl(), LABELS) },
];
