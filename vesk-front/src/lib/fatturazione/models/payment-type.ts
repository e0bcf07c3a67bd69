/** How a payment uses the customer's card. */
export enum PaymentType {
  /** The card is not stored. */
  OneOff,
  /** The card is stored for later payments. */
  FirstPayment,
  /** The card replaces the stored one. */
  CardRenewal,
  /** The stored card pays. */
  RecurringPayment,
}
