/** A card that the server keeps for a customer record, with the fields that were asked for, as the server spells them. */
export interface CreditcardInfo {
  id: number | string;
  /** The card at the payment gateway. */
  token?: string | null;
  dataInserimento?: Date | null;
  holder?: string | null;
  pAN?: string | null;
  expiryMonth?: number | string | null;
  expiryYear?: number | string | null;
  cardType?: string | null;
  friendlyName?: string | null;
  disabled?: boolean | null;
  statoAllineamento?: string | null;
}
