export interface BancheState {
  /** The bank mandate that its detail shows. */
  selectedIdBanca: number | null;
}
