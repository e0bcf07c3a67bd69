import { VALUES } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(): DetailSourceConfig {
  return detailSource('[fatture] dettaglio', [
    {
      groupId: 'fattura',
      label: 'Fattura',
      fields: {
        idfattura: { label: 'ID' },
        dataPagamento: { label: 'Data Pagamento', pipe: VALUES.date },
        dataScadenza: { label: 'Data Scadenza', pipe: VALUES.date },
        idanagrafica: { label: 'ID Anagrafica' },
        importo: { label: 'Importo', pipe: VALUES.money },
        modalitaPagamento: { label: 'Modalità Pagamento' },
        numeroFattura: { label: 'Numero Fattura' },
        numeroDoc: { label: 'Numero Documento' },
        saldo: { label: 'Saldo', pipe: VALUES.money },
        statoPagamento: {
          label: 'Stato Pagamento',
          state: { of: 'payment', code: 'codiceStatoPagamento' },
        },
        tipoDoc: { label: 'Tipo Documento' },
        totaleApagare: { label: 'Totale a Pagare', pipe: VALUES.money },
        dataEmissione: { label: 'Data Emissione', pipe: VALUES.date },
        codUtility: { label: 'Tipo Servizio' },
        competenza: { label: 'Competenza' },
      },
    },
  ]);
}
