/*
 * Offers last month, this year up to now and last year as ready-made date ranges.
 */
import { endOfMonth, endOfYear, startOfMonth, startOfYear, subMonths, subYears } from 'date-fns';
import { QorDateRangePreset } from '@qor/dates/date-range-picker.component';

/** Common periods, which customers can choose in one step. */
export function pastPeriods(): QorDateRangePreset[] {
  const now = new Date();
  // For a shorter month subMonths takes its last day: 31 March gives the end of February, not a
  // day in March.
  const [lastMonth, lastYear] = [subMonths(now, 1), subYears(now, 1)];
  return [
    { title: 'Mese precedente', start: startOfMonth(lastMonth), end: endOfMonth(lastMonth) },
    { title: 'Da inizio anno', start: startOfYear(now), end: now },
    { title: 'Anno precedente', start: startOfYear(lastYear), end: endOfYear(lastYear) },
  ];
}
