export const PAYMENT_SUCCESS = '[Payment] Success';
export const PAYMENT_FAILURE = '[Payment] Failure';
export const PAYMENT_RESET = '[Payment] Reset';

/** Messages of a `PaymentFailure` after which the invoice is paid, or may be. The result dialog has a text for each. */
export const ALREADY_PAID = 'La fattura risulta già pagata';
export const GATEWAY_CLOSED = "Pagamento annullato dall'utente";
export const CHECKOUT_UNANSWERED = 'Pagamento senza risposta';

export class PaymentSuccess {
  static readonly type = PAYMENT_SUCCESS;
  readonly type = PaymentSuccess.type;

  constructor(
    readonly transactionCode?: string | null,
    readonly rawData?: string | null,
  ) {}
}

export class PaymentFailure {
  static readonly type = PAYMENT_FAILURE;
  readonly type = PaymentFailure.type;

  constructor(
    readonly errorMessage: string,
    readonly transactionCode?: string | null,
    readonly rawData?: string | null,
  ) {}
}

/** The customer has closed the dialog with the outcome. */
export class PaymentReset {
  static readonly type = PAYMENT_RESET;
  readonly type = PaymentReset.type;
}
