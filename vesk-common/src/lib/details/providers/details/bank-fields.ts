/*
 * Holds two tables of bank fields that `detailSource` can turn into groups. Their keys become both
 * `fieldRef` and path, and one source uses both tables, so a key must not occur in both: a lookup
 * by `fieldRef` keeps just the last field of that name.
 */
import { VALUES } from '@vesk-common/pipes';

/** Fields for both the list of banks and the detail of a bank. */
export const banca = {
  idbanca: { label: 'ID banca' },
  codicePaese: { label: 'Codice paese' },
  abi: { label: 'ABI' },
  cab: { label: 'CAB' },
  cc: { label: 'CC' },
  cin: { label: 'CIN' },
  cineur: { label: 'CIN EUR' },
  descrizioneAbi: { label: 'Descrizione ABI' },
  descrizioneCab: { label: 'Descrizione CAB' },
  dataInserimento: { label: 'Data inserimento', pipe: VALUES.date },
  iban: { label: 'IBAN' },
  ibanprefix: { label: 'IBAN (prefisso)' },
  idabicab: { label: 'ID ABICAB' },
  descrizioneTipoCodiceRid: { label: 'Tipo codice RID' },
};

/**
 * The bank detail gives this group no `path`, so `mandato` is read from the record itself and not
 * from a nested `domiciliazione` object.
 */
export const domiciliazione = {
  codDomiciliazione: { label: 'Codice domiciliazione' },
  nomeReferente: { label: 'Nome firmatario' },
  codiceFiscaleReferente: { label: 'Codice fiscale firmatario' },
  cognomeReferente: { label: 'Cognome firmatario' },
  mandatoValidoAl: { label: 'Mandato valido al', pipe: VALUES.date },
  mandatoValidoDal: { label: 'Mandato valido dal', pipe: VALUES.date },
  nomeFornitore: { label: 'Nome azienda' },
  ragSocAnagrafica: { label: 'Ragione sociale' },
  mandato: { label: 'Mandato' },
  statoAllineamento: { label: 'Stato allineamento' },
};
