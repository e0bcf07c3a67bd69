export const PAYMENT_SUCCESS = '[Payment] Success';
export const PAYMENT_FAILURE = '[Payment] Failure';
export const PAYMENT_RESET = '[Payment] Reset';

/** An online payment went through. */
export class PaymentSuccess {
  static readonly type = PAYMENT_SUCCESS;
  readonly type = PaymentSuccess.type;

  constructor(
    readonly transactionCode?: string | null,
    readonly rawData?: string | null,
    /** Names the invoice to the customer, who may be looking at another one. */
    readonly numeroFattura?: string | null,
  ) {}
}

export class PaymentFailure {
  static readonly type = PAYMENT_FAILURE;
  readonly type = PaymentFailure.type;

  constructor(
    readonly errorMessage: string,
    readonly transactionCode?: string | null,
    readonly rawData?: string | null,
    readonly numeroFattura?: string | null,
  ) {}
}

/** The customer has seen how the payment ended. */
export class PaymentReset {
  static readonly type = PAYMENT_RESET;
  readonly type = PaymentReset.type;
}
