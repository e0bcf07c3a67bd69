import { Provider } from '@angular/core';
import { provideDateFnsAdapter } from '@angular/material-date-fns-adapter';
import { MAT_DATE_LOCALE } from '@angular/material/core';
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

/** For components with a date field: a typed 05/03/2024 is the 5th of March. */
export const ITALIAN_DATES: Provider[] = [
  provideDateFnsAdapter(),
  { provide: MAT_DATE_LOCALE, useValue: it },
  { provide: MatDatepickerIntl, useFactory: () => Object.assign(new MatDatepickerIntl(), LABELS) },
];
