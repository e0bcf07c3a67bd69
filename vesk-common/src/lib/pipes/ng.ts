/*
 * Gathers pipes in one array, a form that Angular's `imports` accepts as a single entry.
 * `BooleanPipe` and `ValueTextPipe` are not in it, so whoever takes this list doesn't get them.
 */
import { DebouncePipe } from './defer.pipe';
import { DictionaryPipe } from './dictionary.pipe';
import { FilterPipe } from './filter.pipe';
import { FormatDatePipe } from './format-date.pipe';
import { KeysPipe } from './keys.pipe';
import { OrderByPipe } from './order-by.pipe';
import { PipeFunction } from './pipe-function.pipe';
import { PipeFunction2 } from './pipe-function2.pipe';
import { VeskTimeAgoPipe } from './vesk-time-ago.pipe';

export const exportable = [
  KeysPipe,
  DictionaryPipe,
  OrderByPipe,
  DebouncePipe,
  VeskTimeAgoPipe,
  FormatDatePipe,
  FilterPipe,
  PipeFunction,
  PipeFunction2,
];
