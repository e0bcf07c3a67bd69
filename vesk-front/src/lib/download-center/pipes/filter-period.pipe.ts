import { Pipe, PipeTransform } from '@angular/core';
import { FILTER_PERIODS } from '../models/document-filters';

/** How a period reads. */
@Pipe({ name: 'filterPeriodName' })
export class FilterPeriodPipe implements PipeTransform {
  transform(value: string): string {
    return FILTER_PERIODS.find((period) => period.value === value)?.label ?? value;
  }
}
