import { Pipe, PipeTransform } from '@angular/core';
import { formatDistanceToNow, min } from 'date-fns';
import { it } from 'date-fns/locale/it';
import { toDate } from '@vesk-common/text/server-dates';
import { formatted } from './formatted';

/** How long ago something happened, as in "3 giorni fa". */
@Pipe({ name: 'veskTimeAgo' })
export class VeskTimeAgoPipe implements PipeTransform {
  transform(value: Date | string | null | undefined): string {
    const date = toDate(value);
    // The phone's clock may be late, so that the date seems to be in the future.
    return date
      ? formatted(value, () => formatDistanceToNow(min([date, new Date()]), { addSuffix: true, locale: it }))
      : '';
  }
}
