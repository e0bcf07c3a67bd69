export interface ContattiState {
  /** The selected user of the customer record. */
  idContatto: number | null;
  userOrigin: string | null;
}
