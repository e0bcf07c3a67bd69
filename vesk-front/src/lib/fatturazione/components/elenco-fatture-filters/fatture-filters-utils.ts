/** First and last days of months. The time of day has no meaning. */
export const FattureFiltersUtils = {
  getDefaultDateFrom: (months: number): Date => {
    const today = new Date();
    return new Date(today.getFullYear(), today.getMonth() - months, 1);
  },
  setDateFrom: (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), 1),
  setDateTo: (date: Date): Date => new Date(date.getFullYear(), date.getMonth() + 1, 0),
};
