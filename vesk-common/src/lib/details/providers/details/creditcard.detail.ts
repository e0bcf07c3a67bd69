/*
 * Describes a credit card as one group without conditions. `token` and `pAN` pass through the card
 * formatter, so `detailValue` returns its result and not the raw value; keep that formatter when
 * editing these fields. `hidden` and `disabled` have none, so `detailText` gives "-" when they are
 * false.
 */
import { VALUES } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(): DetailSourceConfig {
  // The id ends in "detail", not in "dettaglio" as most others here do, and the lookup needs this
  // exact spelling.
  return detailSource('[creditcard] detail', [
    {
      groupId: 'creditcard',
      label: 'Carta di credito',
      fields: {
        id: { label: 'ID Carta di credito' },
        token: { label: 'Token', pipe: VALUES.card },
        dataInserimento: { label: 'Data inserimento', pipe: VALUES.date },
        holder: { label: 'Intestatario' },
        pAN: { label: 'Numero Carta', pipe: VALUES.card },
        expiryMonth: { label: 'Data scadenza (Mese)' },
        expiryYear: { label: 'Data scadenza (Anno)' },
        cardType: { label: 'Circuito' },
        eligibleForRecurringPayment: { label: 'Pagamento ricorrente' },
        friendlyName: { label: 'Alias' },
        hidden: { label: 'Nascosta' },
        disabled: { label: 'Disabilitata' },
        iDFornitore: { label: 'ID Fornitore' },
        nomeFornitore: { label: 'Nome Fornitore' },
        providerCode: { label: 'Codice Provider' },
        providerDescription: { label: 'Nome Provider' },
        iDAnagrafica: { label: 'ID Anagrafica' },
        anagraficaRagSoc: { label: 'Ragione Sociale' },
        iDStatoAllineamento: { label: 'ID Stato allineamento' },
        statoAllineamento: { label: 'Stato allineamento' },
      },
    },
  ]);
}
