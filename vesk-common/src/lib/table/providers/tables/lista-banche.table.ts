import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

export const generateTableConfig = () =>
  tableSource({
    tableId: '[banche] lista-banche',
    groups: [
      {
        groupId: 'dati-banca',
        label: 'Banche',
        columns: {
          idbanca: { label: 'ID banca', searchable: true, sortable: true },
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
          idabicab: { label: 'ABICAB' },
          descrizioneTipoCodiceRid: { label: 'Tipo codice RID' },
        },
      },
      {
        groupId: 'domiciliazione',
        label: 'Domiciliazione',
        columns: {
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
    ],
    actions: {
      'navigate-to-dettaglio-banca': { prop: 'idbanca', label: 'Navigazione dettaglio banca', hasLink: true },
    },
  });
