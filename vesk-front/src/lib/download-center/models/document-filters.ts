import { startOfDay, subDays } from 'date-fns';
import { DownloadCenterFile } from './download-center-file';

const DAYS = { lastYear: 365, lastMonth: 30, lastWeek: 7 };

export type FilterPeriod = keyof typeof DAYS;

/** The customer's filters. An absent one accepts all documents. */
export interface DocumentFilters {
  idCategories?: readonly number[] | null;
  period?: FilterPeriod | 'none' | null;
  dateFrom?: Date | null;
  dateTo?: Date | null;
}

/** Compares days without their time. A document without a date is in no period. */
export function passesFilters(
  { idCategory, fileDateTime }: Pick<DownloadCenterFile, 'idCategory' | 'fileDateTime'>,
  { idCategories, period, dateFrom, dateTo }: DocumentFilters,
): boolean {
  const since = period && period !== 'none' ? subDays(new Date(), DAYS[period]) : null;
  const day = fileDateTime && startOfDay(fileDateTime);
  const isFrom = (first?: Date | null) => !first || Boolean(day && day >= startOfDay(first));
  const isUntil = !dateTo || Boolean(day && day <= startOfDay(dateTo));
  return (
    (!idCategories?.length || idCategories.includes(idCategory)) &&
    isFrom(since) &&
    isFrom(dateFrom) &&
    isUntil
  );
}

/** Adds the categories of the documents to the known ones. Each has the name that its first document gives it. */
export function addCategories(
  files: readonly DownloadCenterFile[],
  known?: ReadonlyMap<number, string>,
): ReadonlyMap<number, string> {
  const names = new Map(known);
  for (const { idCategory, category } of files) {
    names.set(idCategory, names.get(idCategory) ?? category);
  }
  return names;
}
