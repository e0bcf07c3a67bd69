/** What the retailer can switch on, by the codes that the server gives it. */
export const MODULES = {
  contactChannels: 'fen-x-06',
  requests: 'fen-hva-x-003',
  paymentInApp: 'fen-hva-x-004',
  monthlyCharge: 'fen-hva-x-010',
  documents: 'fen-hva-x-012',
  /** Mails and codes that check the contacts of whoever enrols, and the signature. */
  contactChecks: 'fen-hvc-x-002',
  loyaltyCard: 'fen-hvc-x-022',
  chargeInContract: 'fen-hvc-x-024',
  promotions: 'fen-hvc-x-026',
  /** The server keeps the readings of gas in a service of its own, which wants all values. */
  readingsService: 'fen-hvx-g-051',
  customConsents: 'fen-hvx-x-00a',
  /** Each flow that asks for a code has a switch of its own too. */
  smsCodes: 'fen-hvx-x-014',
  paymentOnWebPages: 'fen-hvx-x-023',
  foreignIbans: 'fen-hvx-x-025a',
  notificationPreferences: 'fen-hvx-x-030',
  oneClickPayment: 'fen-hvx-x-047',
  smallScreenStyles: 'fen-hvx-x-049',
  extraFields: 'fen-hvx-x-053',
  movements: 'fen-hvx-x-054',
  identityProviders: 'fen-hvx-x-063',
  /** More invoices than one archive holds are packed on the server. */
  largeArchives: 'fen-hvx-x-081',
} as const;

export type ModuleCode = (typeof MODULES)[keyof typeof MODULES];
