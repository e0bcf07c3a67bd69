/** Sorts by character codes: capitals come first. */
export function byLabel(one: { label: string }, other: { label: string }): number {
  return one.label === other.label ? 0 : one.label < other.label ? -1 : 1;
}
