/**
 * The keys of an enrollment in the browser's storage: the campaign and partner that referred the customer, and the
 * draft of this tab.
 */
export enum AdesioneStorageKey {
  CampagneMarketingCode = 'zelk-qelmoCode',
  Partner = 'zelk-partner',
  Draft = 'zelk-draft',
}
