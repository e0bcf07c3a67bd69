import { VALUES } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(): DetailSourceConfig {
  return detailSource('[banche] dettaglio', [
    {
      groupId: 'dati-banca',
      label: 'Dati banca',
      fields: {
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
      },
    },
    {
      groupId: 'domiciliazione',
      label: 'Domiciliazione',
      fields: {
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
      },
    },
  ]);
}
