import { stateTone } from '@vesk-common/state-mark/state-tone';

/** An invoice. Optional properties are present when the query selected them. */
export interface Fattura {
  idfattura: number;
  /** A text for the customer, such as "Non pagata". */
  statoPagamento: string;
  pagamentoOnlineAbilitato: boolean | null;
  /** The payment gateway's reference to the stored card. */
  cardToken: string | null;
  /** The stored card. Null when the customer has to enter a card to pay. */
  creditCard: string | null;
  /** See `CardStatusFlags`. */
  cardStatusMask: number | null;
  idanagrafica?: number;
  /** The billed site. */
  idsede?: number;
  numeroFattura?: string | null;
  numeroDoc?: string | null;
  tipoDoc?: string | null;
  /** "E" or "EE" electricity, "G" or "GAS" gas, "S" services. */
  codUtility?: string | null;
  podPdr?: string | null;
  /** 0 unpaid, 1 and 3 paid. */
  codiceStatoPagamento?: number | null;
  dataEmissione?: Date | null;
  dataScadenza?: Date | null;
  dataPagamento?: Date | null;
  /** First and last day of the billed period. */
  compDal?: Date | null;
  compAl?: Date | null;
  /** The billed period as text, such as "GEN - MAR 2021". */
  competenza?: string;
  /** 1 when paid by instalments. */
  rate?: number | null;
  /** "Sì" or "No". */
  rateizzazione?: string;
  importo?: number | null;
  saldo?: number | null;
  totaleApagare?: number | null;
  modalitaPagamento?: string | null;
  /** True when the invoice can be downloaded. */
  hasPdftestata?: boolean | null;
  /** True when its detail can be downloaded. */
  hasPdfdettaglio?: boolean | null;
  hasMovimentiVisibili?: boolean | null;
  idanagraficaNavigation?: { ragSoc?: string | null } | null;
  /** A copy of `ragSoc`, because tables read it under this name. */
  'idanagraficaNavigation.ragSoc'?: string | null;
}

export function isPaid({ codiceStatoPagamento }: Fattura): boolean {
  return stateTone('payment', codiceStatoPagamento) === 'positive';
}

/** The fields of an invoice whose customer has no stored card. */
export const NO_CARD = { cardToken: null, creditCard: null, cardStatusMask: null };

/** Reasons why a stored card can't pay. */
export enum CardStatusFlags {
  Disabled = 1,
  Expired = 2,
  Staging = 4,
}
