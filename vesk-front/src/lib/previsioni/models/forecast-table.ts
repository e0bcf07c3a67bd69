import { it } from 'date-fns/locale/it';
import { ErrorMessages } from '@qor/error-messages/error-messages.service';

/** The first error in a pasted table, with its line and hour. Lines count from 1, without empty ones. */
export type ForecastTableErrors = Record<string, true | number | readonly [line: number, hour: number]>;

const podRegExp = /^([a-z]{2}\d{3}[a-z])?\d+$/i;
const dateRegExp = /^\d{2}\/\d{2}\/\d{4}/;
const numberRegExp = /^\d+(,\d+)?$/;

const WEEKDAYS = ([0, 1, 2, 3, 4, 5, 6] as const).map((day) => it.localize.day(day, { width: 'wide' }));
const [MARCH, OCTOBER] = [2, 9];

const DATE = 2;
/** The column of the first hour. */
const HOURS = 4;
/** The column of the hour that doesn't exist when the clocks go forward in March. */
const SKIPPED = HOURS + 2;
const EXTRA = HOURS + 24;

/** Splits a table into lines and cells. Cells end at tabs or, in a line without tabs, at ";". */
export function parseTextToMatrix(text: string): string[][] {
  return text
    .split(/[\r\n]+/)
    .filter(Boolean)
    .map((line) => line.split(line.includes('\t') ? '\t' : ';'));
}

/**
 * Checks a table with an optional heading and a line for each day from today on: code of the site, description, date,
 * day of the week, and its hours. It runs while the customer types, also with thousands of lines.
 */
export function checkForecastTable(
  text: string,
  podpdr: string | null | undefined,
  today: Date,
): ForecastTableErrors | null {
  const rows = parseTextToMatrix(text);
  const first = rows.length && isHeaderRow(rows[0]) ? 1 : 0;
  if (first && rows.length === 1) {
    return { noData: true };
  }
  for (let index = first; index < rows.length; index++) {
    const errors = checkRow(rows[index], index + 1, podpdr, today);
    if (errors) {
      return errors;
    }
  }
  return null;
}

export function isHeaderRow([pod, , date = '']: readonly string[]): boolean {
  return !dateRegExp.test(date) && !podRegExp.test(pod);
}

/** The date at the start of a cell; undefined if there is none, or it doesn't exist. */
export function getDateFromCell(cell: string): Date | undefined {
  if (!dateRegExp.test(cell)) {
    return undefined;
  }
  const [day, month, year] = cell.slice(0, 10).split('/').map(Number);
  const date = new Date(year, month - 1, day);
  const isReal = date.getDate() === day && date.getMonth() === month - 1 && date.getFullYear() === year;
  return isReal ? date : undefined;
}

function checkRow(
  row: readonly string[],
  line: number,
  podpdr: string | null | undefined,
  today: Date,
): ForecastTableErrors | null {
  if (row.length <= DATE) {
    return { wrongColumnsLength: line };
  }
  const [pod, description, day, weekday = ''] = row;
  if (!pod && !day) {
    return null;
  }
  const date = getDateFromCell(day);
  if (!date) {
    return { wrongDateFormat: line };
  }
  const isShort = isLastSundayOf(MARCH, date);
  const isLong = isLastSundayOf(OCTOBER, date);
  const end = isLong ? EXTRA + 1 : EXTRA;
  const isWrong = {
    dateInPast: date < today,
    wrongColumnsLength: row.length < end,
    twentyFifthHourFilled: !isLong && row[EXTRA],
    wrongPod: pod !== podpdr,
    emptyDescription: !description.trim(),
    wrongWeekday: weekday.toLowerCase() !== WEEKDAYS[date.getDay()],
    dayLightSavingHourShouldBeEmpty: isShort && row[SKIPPED],
  };
  const flag = Object.keys(isWrong).find((name) => isWrong[name as keyof typeof isWrong]);
  if (flag) {
    return { [flag]: line };
  }
  const wrongHour = row.findIndex(
    (cell, place) => place >= HOURS && place < end && !(isShort && place === SKIPPED) && !isQuantity(cell),
  );
  if (wrongHour < 0) {
    return null;
  }
  const isNegative = row[wrongHour].startsWith('-') && isQuantity(row[wrongHour].slice(1));
  return { [isNegative ? 'negativeNumber' : 'wrongNumberFormat']: [line, wrongHour - HOURS + 1] };
}

/** Only right for months with 31 days. */
function isLastSundayOf(month: number, date: Date): boolean {
  return date.getMonth() === month && date.getDay() === 0 && date.getDate() > 24;
}

/** True for numbers such as "1.234,5", in which points only separate thousands. */
function isQuantity(cell: string): boolean {
  return numberRegExp.test(cell.replaceAll('.', ''));
}

export const FORECAST_TABLE_MESSAGES: ErrorMessages = {
  required: () => 'È necessario inserire del testo',
  noData: () => 'Non ci sono dati da elaborare',
  wrongDateFormat: (line: number) => `Formato data non corretto - riga ${line}`,
  dateInPast: (line: number) => `Data fuori periodo - riga ${line}`,
  wrongColumnsLength: (line: number) => `Numero colonne errato per la riga ${line}`,
  twentyFifthHourFilled: (line: number) =>
    `25esima colonna delle ore non deve essere compilata - riga ${line}`,
  wrongPod: (line: number) => `POD errato - riga ${line}`,
  emptyDescription: (line: number) => `Descrizione sede mancante - riga ${line}`,
  wrongWeekday: (line: number) => `Giorno della settimana errato - riga ${line}`,
  dayLightSavingHourShouldBeEmpty: (line: number) =>
    `La casella per il cambio dell'ora deve essere vuota - riga ${line}`,
  wrongNumberFormat: ([line, hour]: readonly number[]) =>
    `Formato numero errato - riga ${line} - orario ${hour}`,
  negativeNumber: ([line, hour]: readonly number[]) =>
    `Non sono consentiti numeri negativi - riga ${line} - orario ${hour}`,
};
