/** Outcome of the last payment. All fields are null until there is one. */
export interface PaymentState {
  paymentSuccess: boolean | null;
  errorMessage: string | null;
  /** The payment gateway's code. */
  transactionCode: string | null;
  /** The gateway's answer, unchanged. */
  rawData: string | null;
}
