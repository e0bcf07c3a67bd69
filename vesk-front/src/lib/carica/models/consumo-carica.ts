import { dateFormat } from '@vesk-common/pipes/values';

const monthNames = dateFormat('LLLL');

/** The server's record of a month: consumption and charge. */
interface CaricaMese {
  idSede: number;
  firstOfTheMonth: Date;
  consumoEffettivo: number;
  taglia: number;
  /** The part of it in time band F1; electricity only. */
  consumoEffettivoF1?: number | null;
}

export interface ConsumoCarica extends CaricaMese {
  /** The name of the month, without the year. */
  monthName: string;
  /** The consumption beyond the charge. */
  consumoSuperiore: number | null;
  /** The consumption up to the charge, minus the excess, which the ring shows over it. */
  totaleConsumo: number;
  /** The rest of the charge. */
  consumoInferiore: number | null;
  /** The consumption in percent of the charge; null if either is missing. */
  consumoEffettivoPercentage: number | null;
}

interface Province {
  /** The average share of time band F1 in the province, in percent. */
  consumoF1ProvPerc?: number | null;
  /** The average monthly consumption in the province. */
  consumoMedioProv?: number | null;
}

/** The oldest month comes first. */
export interface ReportConsumiCarica extends Province {
  consumiCarica: ConsumoCarica[];
}

export interface ReportCaricaReply extends Province {
  consumiCarica: CaricaMese[];
}

export function toConsumoCarica(month: CaricaMese): ConsumoCarica {
  const { consumoEffettivo: used, taglia: charge, firstOfTheMonth } = month;
  const name = monthNames.transform(firstOfTheMonth) ?? '';
  return {
    ...month,
    monthName: name.charAt(0).toUpperCase() + name.slice(1).toLowerCase(),
    consumoSuperiore: used > charge ? used - charge : null,
    totaleConsumo: used > charge ? charge - (used - charge) : used,
    consumoInferiore: charge > used ? charge - used : null,
    consumoEffettivoPercentage: charge && typeof used === 'number' ? Math.round((100 * used) / charge) : null,
  };
}
