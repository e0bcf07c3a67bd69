/*
 * Describes the list of account movements together with the invoice that each refers to. The
 * columns fall into two groups, both searchable and sortable throughout, and there are no actions.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

/**
 * Several fields start with a small letter followed by a capital, as in `iDMovimento`, `iBAN` or
 * `iDFattura`, so `prop` bridges the gap to the plainer keys and must keep that exact spelling.
 * Two similar columns differ in source: `numeroDoc` is the document number and `numDocsuFatt` the
 * invoice number.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[movement] movements',
    groups: [
      {
        groupId: 'movement',
        label: 'Movimento',
        columns: {
          id: { label: 'ID Movimento', prop: 'iDMovimento', searchable: true, sortable: true },
          idcausale: { label: 'ID Causale', prop: 'iDCausale', searchable: true, sortable: true },
          causale: { label: 'Causale', searchable: true, sortable: true },
          iban: { label: 'IBAN', prop: 'iBAN', searchable: true, sortable: true },
          importo: { label: 'Importo', pipe: VALUES.money, searchable: true, sortable: true },
          descrizione: { label: 'Descrizione', searchable: true, sortable: true },
          dataIncasso: { label: 'Data Pagamento', pipe: VALUES.date, searchable: true, sortable: true },
          dataDecorrenza: { label: 'Data Decorrenza', pipe: VALUES.date, searchable: true, sortable: true },
          dataContabile: { label: 'Data Contabile', pipe: VALUES.date, searchable: true, sortable: true },
          idMetodoPag: {
            label: 'ID Metodo Pagamento',
            prop: 'iDMetodoPag',
            searchable: true,
            sortable: true,
          },
          metodoPagamento: { label: 'Metodo Pagamento', searchable: true, sortable: true },
        },
      },
      {
        groupId: 'invoice',
        label: 'Fattura',
        columns: {
          idFattura: { label: 'ID Fattura', prop: 'iDFattura', searchable: true, sortable: true },
          numeroDoc: { label: 'Numero Documento', searchable: true, sortable: true },
          numDocsuFatt: { label: 'Numero Fattura', searchable: true, sortable: true },
        },
      },
    ],
  });
