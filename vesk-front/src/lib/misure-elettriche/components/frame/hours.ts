import { inject } from '@angular/core';
import { addDays } from 'date-fns';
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
const LAST = 24;
/** From here the clocks go forward. */
const SKIPPED = 2;

export type Point = [time: number, value: number | null];

/** The hours of all days as points. Where nothing is known, nothing is drawn. */
export function hourlyPoints<T extends { day: Date }>(
  days: readonly T[],
  slotsOf: (day: T) => HourlySlots,
): Point[] {
  const points = days.flatMap((day) => {
    const start = toDate(day.day);
    return valuesOf(start, slotsOf(day)).map((value, hour): Point => [start.getTime() + hour * HOUR, value]);
  });
  return points.some(([, value]) => value !== null) ? points : [];
}

/**
 * One for each hour that the day has. Where the clocks go forward, the skipped hour may have a slot: then the last
 * hour of the day has one, too, which otherwise is empty or 0.
 */
function valuesOf(start: Date, slots: HourlySlots): (number | null)[] {
  const values = Array.from({ length: LAST + 1 }, (_, hour) => slots?.[hour] ?? null);
  const isShort = addDays(start, 1).getTime() - start.getTime() < LAST * HOUR;
  if (isShort) {
    const last = values[LAST - 1];
    const hasSkipped = last !== null && (last !== 0 || values[SKIPPED] === null);
    values.splice(hasSkipped ? SKIPPED : LAST - 1, 1);
    return values.slice(0, LAST - 1);
  }
  return values.at(-1) === null ? values.slice(0, -1) : values;
}

/**
 * What makes a table of a page's settings. Its rows hold the hours of their day as `hours`. Where the page lists the column that stands for the hours, each hour has
 * one, after all others.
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
    return createTableConfig(
      { ...source, columns: [...known, ...ofHours] },
      { ...tableConfig, columns: [...columns, ...(hours ? tblCfgHH(hours) : [])] },
    );
  };
}
