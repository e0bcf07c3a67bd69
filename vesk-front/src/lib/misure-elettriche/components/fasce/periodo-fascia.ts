import { DatiFasceMese } from '../../models/misure';

/** Consecutive months with the same type of time bands. */
export interface PeriodoFascia {
  idTipoFascia: number;
  startMonth: Date;
  stopMonth: Date;
  misure: DatiFasceMese[];
}

/** A month without a type ends a period and belongs to none. */
export function periodsOf(months: readonly DatiFasceMese[]): PeriodoFascia[] {
  const periods: PeriodoFascia[] = [];
  let current: number | null = null;
  for (const month of months) {
    const { idTipoFascia = null } = month;
    if (idTipoFascia !== null && idTipoFascia !== current) {
      periods.push({ idTipoFascia, startMonth: month.month, stopMonth: month.month, misure: [] });
    }
    current = idTipoFascia;
    if (idTipoFascia !== null) {
      const period = periods[periods.length - 1];
      period.misure.push(month);
      period.stopMonth = month.month;
    }
  }
  return periods;
}
