export interface FattureState {
  selectedIdFattura: number | null;
  /** The list of movements shows only these causes. Null shows all. */
  idCausaliMovimento: number[] | null;
}
