import { Fattura } from './fattura';

/** How far an attempt is. It is over once the server has had its word, or the customer has given it up. */
export type PaymentStage =
  /** The server prepares the way to the gateway. */
  | 'leaving'
  | 'at gateway'
  /** The customer is back, and nobody has said how it ended. */
  | 'unknown'
  /** The gateway has taken the money, the server has yet to book it. */
  | 'settling'
  | 'over';

/** One try to pay an invoice. */
export interface PaymentAttempt {
  /** Random, and part of the address at which the customer comes back: only the gateway can know it. */
  mark: string;
  userId?: string;
  idfattura: number;
  /** The code that the invoice had at the start, where it is known. */
  stateBefore: number | null;
  /** The gateway's, where it is known. */
  transactionCode: string | null;
  stage: PaymentStage;
  /** When it last went on. */
  since: number;
  /** The gateway has led the customer back: once is enough. */
  hasReturned?: boolean;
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
