/** Tags that a record must all carry, and tags of which it may carry none. */
export interface StickersSelection {
  stickersIncluded?: string[] | null;
  stickersExcluded?: string[] | null;
}
