export interface FattureState {
  /** The invoice whose detail or movements are shown. */
  selectedIdFattura: number | null;
  /** Causes that its movements are limited to. */
  idCausaliMovimento: number[] | null;
}
