import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { TableColumnWidth } from '../../models/table-column-width';
import { TableSourceConfig, columnsOf } from '../../models/table-source-config';

export const generateTableConfig = (pf: VeskPipeService): TableSourceConfig => {
  const date = { pipe: pf.createPipe(VeskPipes.Date, 'shortDate'), columnWidthEnum: TableColumnWidth.date };
  const reading = pf.createPipe(VeskPipes.Decimal, '1.0-3', 'it');
  return {
    tableId: '[lettura] storico-letture-gas',
    columns: columnsOf('lettura', {
      idSede: { label: 'ID Sede', sortable: true },
      data: { label: 'Data', ...date, sortable: true },
      lettura: { label: 'Lettura (smc)', pipe: reading, sortable: true },
      origineDati: { label: 'Origine Dati' },
    }),
    actions: [],
    groups: [{ groupId: 'lettura', label: 'Lettura' }],
  };
};
