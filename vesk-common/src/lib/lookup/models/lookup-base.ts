/** One option of a list. */
export interface LookupBase {
  /** Some lists have numbers, others have texts. */
  id: number | string;
  description: string;
}
