/** Kind of a meter reading. The standard one travels as null, which no enumeration can hold. */
export const TipoLettura = {
  STANDARD: null,
  CESSAZIONE: 3,
  VOLTURA: 9999999999,
} as const;

export type TipoLettura = (typeof TipoLettura)[keyof typeof TipoLettura];
