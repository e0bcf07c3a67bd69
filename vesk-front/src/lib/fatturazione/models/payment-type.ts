/** What happens to the card that pays. */
export enum PaymentType {
  /** It is not stored. */
  OneOff,
  /** It is stored for later payments. */
  FirstPayment,
  /** It is stored in place of the one there is. */
  CardRenewal,
  /** It is the stored one. */
  RecurringPayment,
}
