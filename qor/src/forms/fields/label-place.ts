const LONGEST_ON_FRAME = 44;

/** A longer label stands above its field, on as many lines as it takes. */
export function standsAboveField(label: string): boolean {
  return label.length > LONGEST_ON_FRAME;
}
