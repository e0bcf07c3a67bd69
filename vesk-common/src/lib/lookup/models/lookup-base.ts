/** One option of a list. */
export interface LookupBase {
  /** A number or a text, by list. */
  id: number | string;
  description: string;
}
