/** Features that the retailer can switch on, with their codes on the server. */
export const MODULES = {
  contactChannels: 'fen-x-06',
  requests: 'fen-hva-x-003',
  paymentInApp: 'fen-hva-x-004',
  monthlyCharge: 'fen-hva-x-010',
  documents: 'fen-hva-x-012',
  /** Mails and codes that verify the customer's contacts and signature when they sign up to an offer. */
  contactChecks: 'fen-hvc-x-002',
  loyaltyCard: 'fen-hvc-x-022',
  chargeInContract: 'fen-hvc-x-024',
  promotions: 'fen-hvc-x-026',
  /** Gas readings go to a separate service, which requires all values. */
  readingsService: 'fen-hvx-g-051',
  customConsents: 'fen-hvx-x-00a',
  /** Each flow with a code also has its own switch in the configuration. */
  smsCodes: 'fen-hvx-x-014',
  paymentOnWebPages: 'fen-hvx-x-023',
  foreignIbans: 'fen-hvx-x-025a',
  notificationPreferences: 'fen-hvx-x-030',
  oneClickPayment: 'fen-hvx-x-047',
  smallScreenStyles: 'fen-hvx-x-049',
  extraFields: 'fen-hvx-x-053',
  movements: 'fen-hvx-x-054',
  identityProviders: 'fen-hvx-x-063',
  /** The customer can download any number of invoices together, because the server packs large archives. */
  largeArchives: 'fen-hvx-x-081',
} as const;

export type ModuleCode = (typeof MODULES)[keyof typeof MODULES];
