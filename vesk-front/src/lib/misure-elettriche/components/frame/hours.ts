import { inject } from '@angular/core';
import { toDate } from '@vesk-common/text/server-dates';
import { tblCfgHH, tblSrcHH } from '@vesk-common/misure-elettriche';
import {
  VeskDaloTableConfig,
  createTableConfig,
} from '@vesk-common/table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { TableConfigService } from '@vesk-common/table/providers/table-config.service';
import { HourlySlots } from '../../models/misure';

const HOUR = 3_600_000;

export type Point = [time: number, value: number | null];

/**
 * Chart points for the hours of all days: 24 a day, or 25 if the server sends a 25th value. Empty if no hour has a
 * value.
 */
export function hourlyPoints<T extends { day: Date }>(
  days: readonly T[],
  slotsOf: (day: T) => HourlySlots,
): Point[] {
  const points = days.flatMap((day) => {
    const start = toDate(day.day).getTime();
    const slots = slotsOf(day);
    const count = (slots?.[24] ?? null) === null ? 24 : 25;
    return Array.from({ length: count }, (_, hour): Point => [start + hour * HOUR, slots?.[hour] ?? null]);
  });
  return points.some(([, value]) => value !== null) ? points : [];
}

/**
 * Returns a function that makes the configuration of a table from the page's settings. If these list the column
 * `hoursRef`, a column for each hour is added at the end. Rows have the values of the hours in `hours`.
 */
export function injectHourlyTable(
  tableId: string,
  hoursRef: string,
): (tableConfig: TableConfig | undefined) => VeskDaloTableConfig | undefined {
  const source = inject(TableConfigService).getConfig(tableId);
  const ofHours = tblSrcHH().map((column, entry) => ({ ...column, prop: 'hours', entry }));
  return (tableConfig) => {
    if (!source || !tableConfig) {
      return undefined;
    }
    const columns = tableConfig.columns ?? [];
    const hours = columns.find(({ fieldRef }) => fieldRef === hoursRef);
    const known = source.columns.filter(({ abstract }) => !abstract);
    const listed = columns.filter(({ fieldRef }) => known.some((column) => column.fieldRef === fieldRef));
    return createTableConfig(
      { ...source, columns: [...known, ...ofHours] },
      { ...tableConfig, columns: [...listed, ...(hours ? tblCfgHH(hours) : [])] },
    );
  };
}
