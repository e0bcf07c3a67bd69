/**
 * The selected card is kept by its id alone; null means none.
 */
export interface CreditcardState {
  selectedIdCreditcard: number | string | null;
}
