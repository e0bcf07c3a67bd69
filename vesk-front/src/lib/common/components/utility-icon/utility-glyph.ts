const GLYPHS: Partial<Record<string, string>> = {
  EE: 'lamp',
  E: 'lamp',
  GAS: 'gas_flame',
  G: 'gas_flame',
};

/** The glyph of a service, by its code. */
export function utilityGlyph(codUtility?: string | null): string {
  return GLYPHS[codUtility ?? ''] ?? 'settings';
}
