import { AidFieldValues } from '@vesk-common/aid/models/aid-indici-config';

/** A customer record. Optional properties are present when the query selected them. */
export interface Anagrafica {
  idanagrafica: number;
  /** Tax code and VAT number. */
  cfisc?: string | null;
  piva?: string | null;
  ragSoc?: string | null;
  nome?: string | null;
  cognome?: string | null;
  fatturaDigitale?: {
    tipoInvioFatturaDescrizione?: string | null;
    /** How bills are delivered. */
    valoreFlags?: number | null;
  } | null;
  /** The retailer's extra fields. */
  aidIndici?: AidFieldValues;
}
