/** What an enrollment keeps in the browser: by whom the customer was brought. */
export enum AdesioneStorageKey {
  CampagneMarketingCode = 'zelk-qelmoCode',
  Partner = 'zelk-partner',
}
