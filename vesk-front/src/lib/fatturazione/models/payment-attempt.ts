import { Fattura } from './fattura';
import { getPaymentResultFromUrl } from './payment-return';

/** Gateways tell the server within this time: an invoice that is still unpaid then was not paid. */
const TIME_TO_BOOK = 60_000;
/** For how long the server is asked about somebody who may have paid and not come back. */
const LONGEST_VISIT = 15 * 60_000;

export const PAID = 1;

/** One try to pay an invoice. It holds what has happened; `followPayment` says what follows from that. */
export interface PaymentAttempt {
  /** Random, and part of the address at which the customer comes back: only the gateway can know it. */
  mark: string;
  userId?: string;
  idfattura: number;
  numeroFattura?: string | null;
  /** The code that the invoice had at the start, where it is known. */
  stateBefore: number | null;
  /** The gateway's, where it is known before the gateway has answered. */
  transactionCode?: string | null;
  begun: number;
  /** When the customer was here again without an answer of the gateway. */
  back?: number;
  /** They have closed the gateway, as far as anybody can tell. */
  hasClosed?: boolean;
  /** What the gateway has written into the address. */
  answer?: string;
  /** The server has heard of the outcome. */
  isHeard?: boolean;
  /** What the customer was told: whether it went through. */
  told?: boolean;
}

/** What the server has said of an invoice, and when it was asked. */
export interface InvoiceState {
  code: number | null;
  asked: number;
}

export function followPayment(attempt: PaymentAttempt, now: number, invoice?: InvoiceState) {
  const { answer, back, begun, hasClosed, stateBefore, told } = attempt;
  const { isPaid, transactionCode } = getPaymentResultFromUrl(answer ?? '');
  const waited = Math.abs(now - (back ?? begun));
  const isSettled = invoice?.code === PAID || invoice?.code === 3;
  const isBooked = Boolean(invoice) && (stateBefore === null ? isSettled : invoice?.code !== stateBefore);
  const isGivenUp = back && hasClosed && invoice && !isSettled && invoice.asked - back >= TIME_TO_BOOK;
  // An invoice that is paid in part says nothing of this payment.
  const outcome = isPaid ?? (isBooked ? isSettled || undefined : isGivenUp ? false : told);
  // Nor does one that is paid say anything of this transaction.
  const code = answer || outcome === false ? (transactionCode ?? attempt.transactionCode) : undefined;
  const isUntold = outcome !== undefined && outcome !== told && !told;
  const isUnheard = Boolean(code) && !attempt.isHeard;
  return {
    /** The customer may have paid, and the invoice doesn't say so yet: one more payment might be one too many. */
    isUnderWay: !isBooked && (isPaid ?? (back !== undefined && waited < TIME_TO_BOOK)),
    /** The server is to be asked how it ended. */
    isOpen: !isBooked && (isPaid ?? (waited < LONGEST_VISIT || (hasClosed && told === undefined))),
    /** The invoice has changed since. */
    isBooked,
    /** Whether it went through, where that is known. */
    outcome,
    transactionCode: code,
    isUntold,
    isUnheard,
    /** Customer and server know how it ended, and the gateway has nothing more to say. */
    isOver: !isUntold && !isUnheard && (isBooked || told !== undefined) && Boolean(answer ?? back),
  };
}

/** The server decides whether codes are numbers or texts. */
export function paymentStateOf({
  codiceStatoPagamento,
}: Pick<Fattura, 'codiceStatoPagamento'>): number | null {
  const code = Number(codiceStatoPagamento ?? NaN);
  return isNaN(code) ? null : code;
}
