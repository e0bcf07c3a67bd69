/** One choice of a list. */
export interface QorListItem<T = unknown> {
  value: T;
  label: string;
  description?: string;
}
