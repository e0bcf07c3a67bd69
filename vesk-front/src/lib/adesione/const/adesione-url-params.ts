/** What the address of an enrollment page can carry. Anything else in it goes into the contract as it is. */
export enum AdesioneUrlParams {
  /** That of the offer. */
  Token = 'token',
  Operazione = 'operazione',
  Frequenza = 'frequenza',
  PromoCode = 'promocode',
  Partner = 'partner',
  CodicePartner = 'codicepartner',
  CampagneMarketingCode = 'qelmoCode',
}
