import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(pipes: VeskPipeService): DetailSourceConfig {
  const shortDatePipe = pipes.createPipe(VeskPipes.Date, 'shortDate');
  const currencyPipe = pipes.createPipe(VeskPipes.Currency, 'EUR');

  return detailSource('[fatture] dettaglio', [
    {
      groupId: 'fattura',
      label: 'Fattura',
      fields: {
        idfattura: { label: 'ID' },
        dataPagamento: { label: 'Data Pagamento', pipe: shortDatePipe },
        dataScadenza: { label: 'Data Scadenza', pipe: shortDatePipe },
        idanagrafica: { label: 'ID Anagrafica' },
        importo: { label: 'Importo', pipe: currencyPipe },
        modalitaPagamento: { label: 'Modalità Pagamento' },
        numeroFattura: { label: 'Numero Fattura' },
        numeroDoc: { label: 'Numero Documento' },
        saldo: { label: 'Saldo', pipe: currencyPipe },
        statoPagamento: { label: 'Stato Pagamento' },
        tipoDoc: { label: 'Tipo Documento' },
        totaleApagare: { label: 'Totale a Pagare', pipe: currencyPipe },
        dataEmissione: { label: 'Data Emissione', pipe: shortDatePipe },
        codUtility: { label: 'Tipo Servizio' },
        competenza: { label: 'Competenza' },
      },
    },
  ]);
}
