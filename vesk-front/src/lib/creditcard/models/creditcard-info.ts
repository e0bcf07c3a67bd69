/** A stored card of a customer record. The names are the server's. */
export interface CreditcardInfo {
  id: number | string;
  /** The payment gateway's reference to the card. */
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
