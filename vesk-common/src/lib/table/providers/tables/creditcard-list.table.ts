/*
 * Describes the credit card list as plain data: a single group of columns and one action that
 * leads to a card's detail. `generateTableConfig` takes no argument, hands the whole description
 * to `tableSource` and returns what that gives back. The columns all carry the search and sort
 * flags and differ in their label and, for a few, in the `VALUES` pipe that formats the cell.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

/**
 * No column here has a `prop`, so the keys themselves carry the field names, unusual capitals
 * included (`pAN`, `iDFornitore`, `iDAnagrafica`); tidying a key would cut it off from its field.
 * `token` and `pAN` share the `VALUES.card` pipe, and the expiry date stays split into two
 * unformatted columns. The action names `id` through its own `prop`, separately from the column of
 * that name.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[creditcard] creditcard-list',
    groups: [
      {
        groupId: 'creditcard',
        label: 'Carta di credito',
        columns: {
          id: { label: 'ID Carta di credito', searchable: true, sortable: true },
          token: { label: 'Token', pipe: VALUES.card, searchable: true, sortable: true },
          dataInserimento: { label: 'Data inserimento', pipe: VALUES.date, searchable: true, sortable: true },
          holder: { label: 'Intestatario', searchable: true, sortable: true },
          pAN: { label: 'Numero Carta', pipe: VALUES.card, searchable: true, sortable: true },
          expiryMonth: { label: 'Data scadenza (Mese)', searchable: true, sortable: true },
          expiryYear: { label: 'Data scadenza (Anno)', searchable: true, sortable: true },
          cardType: { label: 'Circuito', searchable: true, sortable: true },
          eligibleForRecurringPayment: { label: 'Pagamento ricorrente', searchable: true, sortable: true },
          friendlyName: { label: 'Alias', searchable: true, sortable: true },
          hidden: { label: 'Nascosta', searchable: true, sortable: true },
          disabled: { label: 'Disabilitata', searchable: true, sortable: true },
          iDFornitore: { label: 'ID Fornitore', searchable: true, sortable: true },
          nomeFornitore: { label: 'Nome Fornitore', searchable: true, sortable: true },
          providerCode: { label: 'Codice Provider', searchable: true, sortable: true },
          providerDescription: { label: 'Nome Provider', searchable: true, sortable: true },
          iDAnagrafica: { label: 'ID Anagrafica', searchable: true, sortable: true },
          anagraficaRagSoc: { label: 'Ragione Sociale', searchable: true, sortable: true },
          iDStatoAllineamento: { label: 'ID Stato allineamento', searchable: true, sortable: true },
          statoAllineamento: { label: 'Stato allineamento', searchable: true, sortable: true },
        },
      },
    ],
    actions: {
      'navigate-to-creditcard-detail': {
        prop: 'id',
        label: 'Navigazione dettaglio carta di credito',
        hasLink: true,
      },
    },
  });
