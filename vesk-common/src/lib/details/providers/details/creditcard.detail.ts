import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(pipes: VeskPipeService): DetailSourceConfig {
  const shortDatePipe = pipes.createPipe(VeskPipes.Date, 'shortDate');

  return detailSource('[creditcard] detail', [
    {
      groupId: 'creditcard',
      label: 'Carta di credito',
      fields: [
        { fieldRef: 'id', label: 'ID Carta di credito' },
        { fieldRef: 'token', label: 'Token' },
        { fieldRef: 'dataInserimento', label: 'Data inserimento', pipe: shortDatePipe },
        { fieldRef: 'holder', label: 'Intestatario' },
        { fieldRef: 'pAN', label: 'Numero Carta' },
        { fieldRef: 'expiryMonth', label: 'Data scadenza (Mese)' },
        { fieldRef: 'expiryYear', label: 'Data scadenza (Anno)' },
        { fieldRef: 'cardType', label: 'Circuito' },
        { fieldRef: 'eligibleForRecurringPayment', label: 'Pagamento ricorrente' },
        { fieldRef: 'friendlyName', label: 'Alias' },
        { fieldRef: 'hidden', label: 'Nascosta' },
        { fieldRef: 'disabled', label: 'Disabilitata' },
        { fieldRef: 'iDFornitore', label: 'ID Fornitore' },
        { fieldRef: 'nomeFornitore', label: 'Nome Fornitore' },
        { fieldRef: 'providerCode', label: 'Codice Provider' },
        { fieldRef: 'providerDescription', label: 'Nome Provider' },
        { fieldRef: 'iDAnagrafica', label: 'ID Anagrafica' },
        { fieldRef: 'anagraficaRagSoc', label: 'Ragione Sociale' },
        { fieldRef: 'iDStatoAllineamento', label: 'ID Stato allineamento' },
        { fieldRef: 'statoAllineamento', label: 'Stato allineamento' },
      ],
    },
  ]);
}
