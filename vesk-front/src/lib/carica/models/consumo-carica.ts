import { dateFormat } from '@vesk-common/pipes/values';

const monthNames = dateFormat('LLLL');

/** A month of a site as the server has it: what was used, and the charge that stands against it. */
interface CaricaMese {
  idSede: number;
  firstOfTheMonth: Date;
  consumoEffettivo: number;
  taglia: number;
  /** Of it in time band F1; electricity only. */
  consumoEffettivoF1?: number | null;
}

export interface ConsumoCarica extends CaricaMese {
  /** Without its year. */
  monthName: string;
  /** What was used beyond the charge. */
  consumoSuperiore: number | null;
  /** What was used of the charge, as far as the excess leaves any of it. */
  totaleConsumo: number;
  /** What is left of the charge. */
  consumoInferiore: number | null;
  /** Of the charge; nothing where there is none. */
  consumoEffettivoPercentage: number | null;
}

interface Province {
  /** How much customers of the province use in time band F1 on average, in percent. */
  consumoF1ProvPerc?: number | null;
  /** What they use in a month on average. */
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
    consumoEffettivoPercentage: charge ? Math.round((100 * used) / charge) : null,
  };
}
