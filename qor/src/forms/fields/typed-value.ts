import { formatDate } from '@angular/common';
import { toTypedNumber } from '../../number/number-text';
import { readStored } from '../stored-value';

export interface TypedConfig {
  type?: string;
  format?: string;
}

/** The text of a value that isn't chosen from a list. */
export function typedValue(held: unknown, config: TypedConfig | null): string {
  const value = config?.type === 'date' ? readStored(held, 'day') : held;
  if (value instanceof Date) {
    return formatDate(value, config?.format ?? 'dd/MM/yyyy', 'it');
  }
  if (typeof value === 'boolean') {
    return value ? 'Sì' : 'No';
  }
  return typeof value === 'number' ? toTypedNumber(value) : String(value ?? '');
}
