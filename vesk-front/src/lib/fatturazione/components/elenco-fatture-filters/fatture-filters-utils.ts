/** Periods of whole months. Nobody reads the time of these days. */
export const FattureFiltersUtils = {
  /** The first day of the month that many months ago. */
  getDefaultDateFrom: (months: number): Date => {
    const today = new Date();
    return new Date(today.getFullYear(), today.getMonth() - months, 1);
  },
  setDateFrom: (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), 1),
  setDateTo: (date: Date): Date => new Date(date.getFullYear(), date.getMonth() + 1, 0),
};
