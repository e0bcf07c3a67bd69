export interface CreditcardState {
  /** The stored card that its detail shows. */
  selectedIdCreditcard: number | string | null;
}
