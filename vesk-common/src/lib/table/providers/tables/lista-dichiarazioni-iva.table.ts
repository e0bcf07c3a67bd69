/*
 * Describes the list of VAT declarations with their validity period and the services they apply
 * to, plus a link to the detail of each one.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

/**
 * The two dates can be sorted but not searched. `codutility` holds the code and `utility` its
 * description; the flags are on the code. The link takes `iddichiarazione`, the same field as the
 * first column.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[dichiarazione-iva] lista-dichiarazioni-iva',
    groups: [
      {
        groupId: 'dichiarazione',
        label: 'Dichiarazioni IVA',
        columns: {
          iddichiarazione: { label: 'ID dichiarazione', sortable: true },
          articolo: { label: 'Codice Articolo', searchable: true, sortable: true },
          dataInizio: { label: 'Data inizio validità', pipe: VALUES.date, sortable: true },
          dataFine: { label: 'Data fine validità', pipe: VALUES.date, sortable: true },
          ufficioIva: { label: 'Ufficio Iva' },
          numDichIntento: { label: 'Numero dichiarazione intento' },
          codutility: { label: 'Applicabilità dichiarazione', searchable: true, sortable: true },
          utility: { label: 'Descrizione applicabilità dichiarazione' },
        },
      },
    ],
    actions: {
      gotodichiarazioneivadetail: {
        prop: 'iddichiarazione',
        label: 'Navigazione dettaglio dichirazione iva',
        hasLink: true,
      },
    },
  });
