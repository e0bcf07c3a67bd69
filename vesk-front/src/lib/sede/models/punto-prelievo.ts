/** An electricity supply point that has measures. */
export interface PuntoPrelievo {
  idSede: number;
  idAnagrafica: number;
  pod: string | null;
  descrizioneSede: string | null;
  indirizzo: string | null;
  cap: string | null;
  localita: string | null;
  provincia: string | null;
  ragSocAnagrafica: string | null;
  indirizzoFull: string;
  /** A copy of `ragSocAnagrafica`, because tables read it under this name. */
  'idanagraficaNavigation.ragSoc': string | null;
}
