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
      fields: [
        { fieldRef: 'idfattura', label: 'ID' },
        { fieldRef: 'dataPagamento', label: 'Data Pagamento', pipe: shortDatePipe },
        { fieldRef: 'dataScadenza', label: 'Data Scadenza', pipe: shortDatePipe },
        { fieldRef: 'idanagrafica', label: 'ID Anagrafica' },
        { fieldRef: 'importo', label: 'Importo', pipe: currencyPipe },
        { fieldRef: 'modalitaPagamento', label: 'Modalità Pagamento' },
        { fieldRef: 'numeroFattura', label: 'Numero Fattura' },
        { fieldRef: 'numeroDoc', label: 'Numero Documento' },
        { fieldRef: 'saldo', label: 'Saldo', pipe: currencyPipe },
        { fieldRef: 'statoPagamento', label: 'Stato Pagamento' },
        { fieldRef: 'tipoDoc', label: 'Tipo Documento' },
        { fieldRef: 'totaleApagare', label: 'Totale a Pagare', pipe: currencyPipe },
        { fieldRef: 'dataEmissione', label: 'Data Emissione', pipe: shortDatePipe },
        { fieldRef: 'codUtility', label: 'Tipo Servizio' },
        { fieldRef: 'competenza', label: 'Competenza' },
      ],
    },
  ]);
}
