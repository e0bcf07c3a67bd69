/** Keys in the browser's storage: who referred the customer, and the draft of this tab. */
export enum AdesioneStorageKey {
  CampagneMarketingCode = 'zelk-qelmoCode',
  Partner = 'zelk-partner',
  Draft = 'zelk-draft',
}
