/**
 * Holds the id of the selected bank mandate; null means that none is selected.
 */
export interface BancheState {
  selectedIdBanca: number | null;
}
