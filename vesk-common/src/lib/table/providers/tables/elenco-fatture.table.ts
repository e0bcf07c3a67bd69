/*
 * Builds the description of the invoice list, whose service names come from a pipe made at run
 * time. `generateTableConfig` first creates that pipe from `SERVICE_TEXTS`, then places it in the
 * column tree given to `tableSource`. Date columns and the customer's name come from the shared
 * column pieces, so their format stays the same as in the other tables that use them.
 */
import { SERVICE_TEXTS } from '@vesk-common/enums/fornitura/utility';
import { VALUES, VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { TableColumnWidth } from '../../models/table-column-width';
import { tableSource } from '../../models/table-source-config';
import { date, ragioneSociale } from './shared-columns';

/**
 * The caller must supply the pipe service, because the text of a service depends on a lookup that
 * the static `VALUES` pipes don't cover.
 */
export const generateTableConfig = (pipes: VeskPipeService) => {
  // Maps the code in `codUtility` to its text from `SERVICE_TEXTS`. It is created once per call
  // and used by `utilitytext` alone.
  const utility = pipes.createPipe(VeskPipes.I18nSelect, SERVICE_TEXTS);
  // Keys identify columns and `prop` names the field, so two columns can read one field:
  // `utilityicon` and `utilitytext` both take `codUtility`, the first at icon width, the second
  // through the pipe. `statopagamento` shows `statoPagamento` but takes its state from
  // `codiceStatoPagamento`, so a row needs both fields. The groups `altro` and `contratto` are
  // declared with no columns. The actions name fields such as `hasPdftestata` or
  // `pagamentoOnlineAbilitato` instead of an identifier.
  return tableSource({
    tableId: '[fatturazione] invoices-list',
    groups: [
      { groupId: 'altro', label: 'Altro', columns: {} },
      { groupId: 'contratto', label: 'Contratto', columns: {} },
      {
        groupId: 'fattura',
        label: 'Fattura',
        columns: {
          competenza: { label: 'Competenza' },
          dataemissionefattura: { label: 'Data emissione', prop: 'dataEmissione', ...date, sortable: true },
          datapagamentofattura: { label: 'Data pagamento', prop: 'dataPagamento', ...date, sortable: true },
          datascadenza: { label: 'Data scadenza', prop: 'dataScadenza', ...date, sortable: true },
          idfattura: { label: 'ID fattura', searchable: true, sortable: true },
          importofattura: { label: 'Importo', prop: 'importo', pipe: VALUES.money, sortable: true },
          modalitapagamento: { label: 'Modalità di pagamento', prop: 'modalitaPagamento', searchable: true },
          numeroDoc: { label: 'Numero documento', searchable: true, sortable: true },
          numeroFattura: { label: 'Numero fattura', searchable: true, sortable: true },
          podPdr: { label: 'Punto di prelievo', searchable: true, sortable: true },
          installmentplan: {
            label: 'Rateizzazione',
            prop: 'rateizzazione',
            searchable: true,
            sortable: true,
          },
          saldofattura: { label: 'Saldo', prop: 'saldo', pipe: VALUES.money, sortable: true },
          statopagamento: {
            label: 'Stato',
            prop: 'statoPagamento',
            state: { of: 'payment', code: 'codiceStatoPagamento' },
            searchable: true,
          },
          tipofattura: { label: 'Tipo', prop: 'tipoDoc', searchable: true },
          totalefattura: {
            label: 'Totale da pagare',
            prop: 'totaleApagare',
            pipe: VALUES.money,
            total: true,
            sortable: true,
          },
          utilityicon: {
            label: 'Servizio (icona)',
            prop: 'codUtility',
            columnWidthEnum: TableColumnWidth.ico,
          },
          utilitytext: { label: 'Servizio (testo)', prop: 'codUtility', pipe: utility, searchable: true },
        },
      },
      {
        groupId: 'oneclick',
        label: '1-Click',
        columns: { creditcard: { label: 'Pagamento con carta', prop: 'creditCard' } },
      },
      { groupId: 'anagrafica', label: 'Anagrafica', columns: { anagraficaRagSoc: ragioneSociale } },
    ],
    actions: {
      downloadheader: { prop: 'hasPdftestata', label: 'Scarica fattura' },
      downloaddetail: { prop: 'hasPdfdettaglio', label: 'Scarica fattura di dettaglio' },
      movementsdetail: { prop: 'hasMovimentiVisibili', label: 'Dettaglio movimenti', hasLink: true },
      onlinepayment: { prop: 'pagamentoOnlineAbilitato', label: 'Pagamento Online' },
    },
  });
};
