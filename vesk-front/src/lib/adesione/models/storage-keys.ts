/** What an enrollment keeps in the browser: who brought the customer, and in this tab the contract that isn't finished. */
export enum AdesioneStorageKey {
  CampagneMarketingCode = 'zelk-qelmoCode',
  Partner = 'zelk-partner',
  Draft = 'zelk-draft',
}
