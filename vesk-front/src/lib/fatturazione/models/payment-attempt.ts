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
  /** `codiceStatoPagamento` of the invoice at the start. */
  stateBefore: number;
  /** The gateway's, where it is known. */
  transactionCode: string | null;
  stage: PaymentStage;
  /** When it last went on. */
  since: number;
  /** The gateway or the server has said how it ended: once is enough. */
  isAnswered?: boolean;
  /** What the server is still to hear of the transaction. */
  unheard?: { isPaid: boolean; rawData?: string | null };
}

/** The server decides whether codes are numbers or texts. An invoice that doesn't name its own is to be paid. */
export function paymentStateOf({ codiceStatoPagamento }: Pick<Fattura, 'codiceStatoPagamento'>): number {
  return Number(codiceStatoPagamento ?? 0);
}

/** In full, and not a part of it. */
export function isPaidState(code: number): boolean {
  return code === 1 || code === 3;
}
