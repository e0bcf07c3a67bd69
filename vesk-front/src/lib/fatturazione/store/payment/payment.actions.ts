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
    /** Of the attempt, where it began in the app. */
    readonly mark?: string,
  ) {}
}

export class PaymentFailure {
  static readonly type = PAYMENT_FAILURE;
  readonly type = PaymentFailure.type;

  constructor(
    readonly errorMessage: string,
    readonly transactionCode?: string | null,
    readonly rawData?: string | null,
    readonly mark?: string,
  ) {}
}

/** The customer has seen how the payment ended. */
export class PaymentReset {
  static readonly type = PAYMENT_RESET;
  readonly type = PaymentReset.type;
}
