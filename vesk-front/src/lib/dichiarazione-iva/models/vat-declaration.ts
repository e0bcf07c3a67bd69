/** A declaration of intent, which exempts the customer's bills from VAT. */
export interface VatDeclarationRecord {
  iddichiarazione: number;
  idanagrafica?: number;
  articolo?: string | null;
  descrizioneArticolo?: string | null;
  /** First and last day of its validity. */
  dataInizio?: Date | null;
  dataFine?: Date | null;
  ufficioIva?: string | null;
  numDichIntento?: string | null;
  /** The services that it applies to. */
  codutility?: string | null;
  utility?: string | null;
  idfornitore?: number | null;
  fornitore?: string | null;
  limiteImponibile?: number | null;
  codInterno?: string | null;
  codCliente?: string | null;
  /** When the customer entered it. */
  dataCliente?: Date | null;
  dataAccettazione?: Date | null;
  note?: string | null;
}
