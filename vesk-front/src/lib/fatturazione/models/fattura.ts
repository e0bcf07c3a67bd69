import { stateTone } from '@vesk-common/state-mark/state-tone';

/** An invoice. It has the properties that were asked for. */
export interface Fattura {
  idfattura: number;
  /** As the customer reads it: "Non pagata" and so on. */
  statoPagamento: string;
  pagamentoOnlineAbilitato: boolean | null;
  /** The payment gateway's reference to the stored card. */
  cardToken: string | null;
  /** The stored card; none when a payment needs one to be entered. */
  creditCard: string | null;
  /** See `CardStatusFlags`. */
  cardStatusMask: number | null;
  idanagrafica?: number;
  /** The site that it bills. */
  idsede?: number;
  numeroFattura?: string | null;
  numeroDoc?: string | null;
  tipoDoc?: string | null;
  /** "E" electricity, "G" gas, "S" services. */
  codUtility?: string | null;
  podPdr?: string | null;
  /** 0 unpaid, 1 and 3 paid, 2 paid in part. */
  codiceStatoPagamento?: number | null;
  dataEmissione?: Date | null;
  dataScadenza?: Date | null;
  dataPagamento?: Date | null;
  /** First and last day of the period that it bills. */
  compDal?: Date | null;
  compAl?: Date | null;
  /** The same period as text: "GEN - MAR 2021". */
  competenza?: string;
  /** 1 when paid by instalments. */
  rate?: number | null;
  /** "Sì" or "No". */
  rateizzazione?: string;
  importo?: number | null;
  saldo?: number | null;
  totaleApagare?: number | null;
  modalitaPagamento?: string | null;
  /** Its two documents can be downloaded. */
  hasPdftestata?: boolean | null;
  hasPdfdettaglio?: boolean | null;
  hasMovimentiVisibili?: boolean | null;
  idanagraficaNavigation?: { ragSoc?: string | null } | null;
  /** The same name, where tables look for it. */
  'idanagraficaNavigation.ragSoc'?: string | null;
}

export function isPaid({ codiceStatoPagamento }: Fattura): boolean {
  return stateTone('payment', codiceStatoPagamento) === 'positive';
}

/** What is left to pay of an invoice that is paid in part; the whole amount of any other. */
export function shownAmount({ codiceStatoPagamento, importo, totaleApagare }: Fattura) {
  return Number(codiceStatoPagamento) === 2 ? (totaleApagare ?? importo) : importo;
}

/** What keeps a stored card from paying. */
export enum CardStatusFlags {
  Disabled = 1,
  Expired = 2,
  Staging = 4,
}
