/** The parameters in the address of an enrollment page. All others go into the contract as they are. */
export enum AdesioneUrlParams {
  /** The token of the offer. */
  Token = 'token',
  Operazione = 'operazione',
  Frequenza = 'frequenza',
  PromoCode = 'promocode',
  Partner = 'partner',
  CodicePartner = 'codicepartner',
  CampagneMarketingCode = 'qelmoCode',
}
