import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(pipes: VeskPipeService): DetailSourceConfig {
  const shortDatePipe = pipes.createPipe(VeskPipes.Date, 'shortDate');

  return detailSource('[banche] dettaglio', [
    {
      groupId: 'dati-banca',
      label: 'Dati banca',
      fields: [
        { fieldRef: 'idbanca', label: 'ID banca' },
        { fieldRef: 'codicePaese', label: 'Codice paese' },
        { fieldRef: 'abi', label: 'ABI' },
        { fieldRef: 'cab', label: 'CAB' },
        { fieldRef: 'cc', label: 'CC' },
        { fieldRef: 'cin', label: 'CIN' },
        { fieldRef: 'cineur', label: 'CIN EUR' },
        { fieldRef: 'descrizioneAbi', label: 'Descrizione ABI' },
        { fieldRef: 'descrizioneCab', label: 'Descrizione CAB' },
        { fieldRef: 'dataInserimento', label: 'Data inserimento', pipe: shortDatePipe },
        { fieldRef: 'iban', label: 'IBAN' },
        { fieldRef: 'ibanprefix', label: 'IBAN (prefisso)' },
        { fieldRef: 'idabicab', label: 'ID ABICAB' },
        { fieldRef: 'descrizioneTipoCodiceRid', label: 'Tipo codice RID' },
      ],
    },
    {
      groupId: 'domiciliazione',
      label: 'Domiciliazione',
      fields: [
        { fieldRef: 'codDomiciliazione', label: 'Codice domiciliazione' },
        { fieldRef: 'nomeReferente', label: 'Nome firmatario' },
        { fieldRef: 'codiceFiscaleReferente', label: 'Codice fiscale firmatario' },
        { fieldRef: 'cognomeReferente', label: 'Cognome firmatario' },
        { fieldRef: 'mandatoValidoAl', label: 'Mandato valido al', pipe: shortDatePipe },
        { fieldRef: 'mandatoValidoDal', label: 'Mandato valido dal', pipe: shortDatePipe },
        { fieldRef: 'nomeFornitore', label: 'Nome azienda' },
        { fieldRef: 'ragSocAnagrafica', label: 'Ragione sociale' },
        { fieldRef: 'mandato', label: 'Mandato' },
        { fieldRef: 'statoAllineamento', label: 'Stato allineamento' },
      ],
    },
  ]);
}
