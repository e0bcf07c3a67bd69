import { Pipe, PipeTransform } from '@angular/core';
import { QorListItem } from '@qor/select/list-item';
import { FilterPeriod } from '../models/document-filters';

const NAMES: Record<FilterPeriod, string> = {
  lastYear: 'Ultimo anno',
  lastMonth: 'Ultimo mese',
  lastWeek: 'Ultima settimana',
};

/** The name of a period. */
@Pipe({ name: 'filterPeriodName' })
export class FilterPeriodPipe implements PipeTransform {
  transform(value: string): string {
    return NAMES[value as FilterPeriod] ?? value;
  }
}

/** The choices of the field for the period. */
export const FILTER_PERIODS: readonly QorListItem[] = Object.keys(NAMES).map((value) => ({
  value,
  label: new FilterPeriodPipe().transform(value),
}));
