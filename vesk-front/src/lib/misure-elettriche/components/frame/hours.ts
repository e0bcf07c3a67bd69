import { inject } from '@angular/core';
import { toDate } from '@vesk-common/helpers';
import { MISURE_FIELD_REF_PREFIX, tblCfgHH, tblSrcHH } from '@vesk-common/misure-elettriche';
import {
  VeskDaloTableConfig,
  createTableConfig,
} from '@vesk-common/table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { TableConfigService } from '@vesk-common/table/providers/table-config.service';
import { HourlySlots } from '../../models/misure';

const HOUR = 3_600_000;
const LAST = 24;

export type Point = [time: number, value: number | null];

/** The hours of all days as points. An hour more follows where the clocks go back; where nothing is known, nothing is drawn. */
export function hourlyPoints<T extends { day: Date }>(
  days: readonly T[],
  slotsOf: (day: T) => HourlySlots,
): Point[] {
  const points = days.flatMap((day) => {
    const slots = slotsOf(day);
    const hours = typeof slots?.[LAST] === 'number' ? LAST + 1 : LAST;
    return Array.from({ length: hours }, (_, hour): Point => [
      toDate(day.day).getTime() + hour * HOUR,
      slots?.[hour] ?? null,
    ]);
  });
  return points.some(([, value]) => value !== null) ? points : [];
}

/** The hours of a day as the fields of a table's row. */
export function hourFields(slots: HourlySlots): Record<string, number | null> {
  return Object.fromEntries(
    Array.from({ length: LAST + 1 }, (_, hour) => [
      MISURE_FIELD_REF_PREFIX + String(hour).padStart(2, '0'),
      slots?.[hour] ?? null,
    ]),
  );
}

/**
 * What makes a table of a page's settings. Where the page lists the column that stands for the hours, each hour has
 * one, after all others.
 */
export function injectHourlyTable(
  tableId: string,
  hoursRef: string,
): (tableConfig: TableConfig | undefined) => VeskDaloTableConfig | undefined {
  const source = inject(TableConfigService).getConfig(tableId);
  return (tableConfig) => {
    if (!source || !tableConfig) {
      return undefined;
    }
    const columns = tableConfig.columns ?? [];
    const hours = columns.find(({ fieldRef }) => fieldRef === hoursRef);
    const known = source.columns.filter(({ abstract }) => !abstract);
    return createTableConfig(
      { ...source, columns: [...known, ...tblSrcHH()] },
      { ...tableConfig, columns: [...columns, ...(hours ? tblCfgHH(hours) : [])] },
    );
  };
}
