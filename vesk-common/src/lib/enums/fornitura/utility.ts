/** What a supply delivers. */
export enum Utility {
  Energia = 'EE',
  GAS = 'GAS',
}

/** The texts for the services of bills. The server writes their codes in a short or a long form. */
export const SERVICE_TEXTS: Readonly<Record<string, string>> = {
  E: 'EE',
  EE: 'EE',
  G: 'GAS',
  GAS: 'GAS',
  S: 'SERVIZI',
};
