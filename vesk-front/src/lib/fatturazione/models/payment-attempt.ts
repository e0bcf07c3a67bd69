import { Fattura } from './fattura';
import { getPaymentResultFromUrl } from './payment-return';

const HOUR = 60 * 60_000;
/** Gateways tell the server within this time: an invoice that is still unpaid then was not paid. */
const TIME_TO_BOOK = 60_000;
/** For how long somebody who is here again may yet return to the gateway, and pay there. */
const LONGEST_VISIT = HOUR / 4;
/** After it, a gateway that was closed without any word is no news. */
const LONGEST_NEWS = 12 * HOUR;
/** Gateways settle over a weekend at most: what the server has not said or heard by then, nobody waits for. */
const LONGEST_LIFE = 3 * 24 * HOUR;

export const PAID = 1;

/** One try to pay an invoice. It holds what has happened; `followPayment` says what follows from that. */
export interface PaymentAttempt {
  /** Random, and part of the address at which the customer comes back: only the gateway can know it. */
  mark: string;
  userId?: string;
  idfattura: number;
  numeroFattura?: string | null;
  /** The code that the invoice had at the start, where it is known, and what was to be paid. */
  stateBefore: number | null;
  dueBefore?: number | null;
  /** The gateway's, where it is known before the gateway has answered. */
  transactionCode?: string | null;
  begun: number;
  /** When the customer was last here again. */
  back?: number;
  /** They have closed the gateway, as far as anybody can tell. */
  hasClosed?: boolean;
  /** What the gateway has written into the address, at last. */
  answer?: string;
  /** The server has heard of the outcome. */
  isHeard?: boolean;
  /** What the customer was told: whether it went through. */
  told?: boolean;
}

/** What the server has said of an invoice, and when it was asked. */
export interface InvoiceState {
  code: number | null;
  due?: number | null;
  asked: number;
}

export function followPayment(attempt: PaymentAttempt, now: number, invoice?: InvoiceState) {
  const { answer, back, begun, dueBefore, hasClosed, stateBefore, told } = attempt;
  const { isPaid, transactionCode } = getPaymentResultFromUrl(answer ?? '');
  const waited = Math.abs(now - (back ?? begun));
  const isSettled = invoice?.code === PAID || invoice?.code === 3;
  const hasChanged = invoice?.code !== stateBefore || (invoice?.due ?? NaN) < (dueBefore ?? NaN);
  const isBooked = Boolean(invoice) && (stateBefore === null ? isSettled : hasChanged);
  const isAwaited = waited < (hasClosed && told === undefined ? LONGEST_NEWS : LONGEST_VISIT);
  const isGivenUp =
    isAwaited && back && hasClosed && invoice && !isSettled && invoice.asked - back >= TIME_TO_BOOK;
  // An invoice that is paid in part says nothing of this payment.
  const outcome = isPaid ?? (isBooked ? isSettled || undefined : isGivenUp ? false : told);
  // Nor does one that is paid say anything of this transaction.
  const code = answer || outcome === false ? (transactionCode ?? attempt.transactionCode) : undefined;
  const isUntold = outcome !== undefined && outcome !== told && !told;
  const isUnheard = Boolean(code) && !attempt.isHeard;
  const isForgotten = Math.abs(now - begun) > LONGEST_LIFE;
  const isPending = !isBooked && !isForgotten;
  const isEnded = isPaid || (back !== undefined && (isBooked || !isAwaited));
  return {
    /** The customer may have paid, and the invoice doesn't say so yet: one more payment might be one too many. */
    isUnderWay: isPending && (isPaid ?? (back !== undefined && waited < TIME_TO_BOOK)),
    /** The server is to be asked how it ended. */
    isOpen: isPending && (isPaid ?? isAwaited),
    /** Whether it went through, where that is known. */
    outcome,
    transactionCode: code,
    isUntold,
    isUnheard,
    /** Customer and server know how it ended, and nobody can come back from the gateway with more. */
    isOver: isForgotten || (isEnded && !isUntold && !isUnheard),
  };
}

/** The server decides whether codes are numbers or texts. One that is unknown is stored as null. */
export function paymentStateOf({ codiceStatoPagamento, totaleApagare }: Fattura) {
  return { code: Number(codiceStatoPagamento ?? NaN), due: totaleApagare };
}
