/** One of the data sources of a kind of measure. */
export interface MisureConfig {
  idConfig: number;
  descrizione: string;
}
