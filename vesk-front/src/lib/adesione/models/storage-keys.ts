/** What an enrollment keeps in the browser: by whom the customer was brought, and what is open in this tab. */
export enum AdesioneStorageKey {
  CampagneMarketingCode = 'zelk-qelmoCode',
  Partner = 'zelk-partner',
  OpenContract = 'zelk-open-contract',
}
