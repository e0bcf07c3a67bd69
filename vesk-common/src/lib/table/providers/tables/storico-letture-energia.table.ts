import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { TableColumnWidth } from '../../models/table-column-width';
import { TableSourceConfig, columnsOf } from '../../models/table-source-config';

export const generateTableConfig = (pf: VeskPipeService): TableSourceConfig => {
  const date = { pipe: pf.createPipe(VeskPipes.Date, 'shortDate'), columnWidthEnum: TableColumnWidth.date };
  const reading = pf.createPipe(VeskPipes.Decimal, '1.0-3', 'it');
  return {
    tableId: '[lettura] storico-letture-energia',
    columns: columnsOf('lettura', {
      idSede: { label: 'ID Sede', sortable: true },
      data: { label: 'Data', ...date, sortable: true },
      attiva: { label: 'Attiva (kWh)', pipe: reading, sortable: true },
      reattiva: { label: 'Reattiva (kWh)', pipe: reading, sortable: true },
      potenza: { label: 'Potenza (kWh)', pipe: reading, sortable: true },
      'dettaglio-letture': { label: 'Dettaglio Letture', abstract: true },
      origineDati: { label: 'Origine Dati' },
    }),
    actions: [],
    groups: [{ groupId: 'lettura', label: 'Lettura' }],
  };
};
