/** A withdrawal point of the electrical measures; unlike a site's, its ids have a capital. */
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
  /** The owner's name, where tables look for it. */
  'idanagraficaNavigation.ragSoc': string | null;
}
