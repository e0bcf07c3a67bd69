import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(): DetailSourceConfig {
  return detailSource('[banche] appoggio', [
    {
      groupId: 'dati-banca',
      label: "Banca d'appoggio",
      fields: [
        { fieldRef: 'idbancaFornitore', label: 'ID banca fornitore' },
        { fieldRef: 'idfornitore', label: 'ID fornitore' },
        { fieldRef: 'predefinita', label: 'Predefinita' },
        { fieldRef: 'abi', label: 'ABI' },
        { fieldRef: 'cab', label: 'CAB' },
        { fieldRef: 'ibanprefix', label: 'IBAN (prefisso)' },
        { fieldRef: 'cin', label: 'CIN' },
        { fieldRef: 'cc', label: 'CC' },
        { fieldRef: 'codDomiciliazione', label: 'Codice domiciliazione' },
        { fieldRef: 'abides', label: 'Descrizione ABI' },
        { fieldRef: 'cabdes', label: 'Descrizione CAB' },
        { fieldRef: 'cabind', label: 'CABInd' },
        { fieldRef: 'datpmo', label: 'Data inserimento' },
        { fieldRef: 'bancaIncassoRid', label: 'BancaIncassoRID' },
        { fieldRef: 'cceffettiSbf', label: 'CCEffettiSBF' },
        { fieldRef: 'bancaIncassoMav', label: 'BancaIncassoMAV' },
        { fieldRef: 'ccp', label: 'CCP' },
        { fieldRef: 'tipoIncassoRid', label: 'TipoIncassoRID' },
        { fieldRef: 'swift', label: 'SWIFT' },
        { fieldRef: 'bancaCartaCredito', label: 'BancaCartaCredito' },
        { fieldRef: 'iban', label: 'IBAN' },
        { fieldRef: 'idnazione', label: 'ID nazione' },
        { fieldRef: 'bancaRifSeda', label: 'BancaRifSeda' },
      ],
    },
  ]);
}
