import { Fattura } from './fattura';

/** How far an attempt is. */
export type PaymentStage =
  /** The server prepares the way to the gateway. */
  | 'leaving'
  | 'at gateway'
  /** The customer is back, and nobody has said how it ended. */
  | 'unknown'
  /** The server has not heard of a payment for long. It still may. */
  | 'given up'
  /** The gateway has taken the money, the server has yet to book it. */
  | 'settling'
  | 'over';

/** One try to pay an invoice. */
export interface PaymentAttempt {
  /** Random, and part of the address at which the customer comes back: only the gateway can know it. */
  mark: string;
  userId?: string;
  idfattura: number;
  numeroFattura?: string | null;
  /** The code that the invoice had at the start, where it is known. */
  stateBefore: number | null;
  /** The gateway's, where it is known. */
  transactionCode: string | null;
  stage: PaymentStage;
  /** When it last went on. */
  since: number;
  /** The customer has closed the gateway, as far as anybody can tell. */
  isClosed?: boolean;
  /** What the gateway said last. */
  isPaid?: boolean;
  /** What it wrote into the address, until the customer has been told of it. */
  untold?: string;
  /** What the server is still to hear of the transaction. */
  unheard?: { isPaid: boolean; rawData?: string | null };
}

/** The server decides whether codes are numbers or texts. */
export function paymentStateOf({
  codiceStatoPagamento,
}: Pick<Fattura, 'codiceStatoPagamento'>): number | null {
  const code = Number(codiceStatoPagamento ?? NaN);
  return isNaN(code) ? null : code;
}

/** In full, and not a part of it. */
export function isPaidState(code: number | null): boolean {
  return code === 1 || code === 3;
}
