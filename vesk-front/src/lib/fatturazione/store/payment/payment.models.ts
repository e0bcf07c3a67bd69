/** How the last payment ended; all null while there is none. */
export interface PaymentState {
  paymentSuccess: boolean | null;
  errorMessage: string | null;
  /** The payment gateway's code. */
  transactionCode: string | null;
  /** What the gateway answered, as it came. */
  rawData: string | null;
}
