/** What a supply delivers. */
export enum Utility {
  Energia = 'EE',
  GAS = 'GAS',
}
