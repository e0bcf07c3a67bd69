import { AidFieldValues } from '@vesk-common/aid/models/aid-indici-config';

/** A customer record, with the properties that were asked for. */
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
    /** How bills are delivered; some requests depend on it. */
    valoreFlags?: number | null;
  } | null;
  /** The retailer's extra fields, for the detail. */
  aidIndici?: AidFieldValues;
}
