/*
 * Describes a supporting bank as a single group of plain fields. No field names a `prop`, so each
 * key is at once the `fieldRef` that screens configure and the path in the record; renaming one
 * changes both. There are no formatters either, so `detailText` gives "-" when `predefinita` is
 * false.
 */
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(): DetailSourceConfig {
  // This id shares its bracketed key with '[banche] dettaglio', so the words after the bracket
  // tell the two sources apart.
  return detailSource('[banche] appoggio', [
    {
      groupId: 'dati-banca',
      label: "Banca d'appoggio",
      fields: {
        idbancaFornitore: { label: 'ID banca fornitore' },
        idfornitore: { label: 'ID fornitore' },
        predefinita: { label: 'Predefinita' },
        abi: { label: 'ABI' },
        cab: { label: 'CAB' },
        ibanprefix: { label: 'IBAN (prefisso)' },
        cin: { label: 'CIN' },
        cc: { label: 'CC' },
        codDomiciliazione: { label: 'Codice domiciliazione' },
        abides: { label: 'Descrizione ABI' },
        cabdes: { label: 'Descrizione CAB' },
        cabind: { label: 'CABInd' },
        datpmo: { label: 'Data inserimento' },
        bancaIncassoRid: { label: 'BancaIncassoRID' },
        cceffettiSbf: { label: 'CCEffettiSBF' },
        bancaIncassoMav: { label: 'BancaIncassoMAV' },
        ccp: { label: 'CCP' },
        tipoIncassoRid: { label: 'TipoIncassoRID' },
        swift: { label: 'SWIFT' },
        bancaCartaCredito: { label: 'BancaCartaCredito' },
        iban: { label: 'IBAN' },
        idnazione: { label: 'ID nazione' },
        bancaRifSeda: { label: 'BancaRifSeda' },
      },
    },
  ]);
}
