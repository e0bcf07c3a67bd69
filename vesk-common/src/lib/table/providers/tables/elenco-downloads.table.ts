/*
 * Describes the list of documents ready for download, with one group for the file, one for the
 * customer it belongs to, and an action that fetches the file. The result of `tableSource` is
 * built anew on each call.
 */
import { VALUES } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';

/**
 * Two columns read a field with another name: `idCategory` shows `category` and `anagrafica` shows
 * `ragSoc`. The action takes `idDownl`, the same field as the ID column, and has no `hasLink`,
 * unlike the navigation actions of other tables.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[download-center] elenco downloads',
    title: 'Documenti disponibili per il download',
    groups: [
      {
        groupId: 'download',
        label: 'Download',
        columns: {
          idDownl: { label: 'ID', searchable: true, sortable: true },
          idCategory: { label: 'Categoria', prop: 'category', searchable: true, sortable: true },
          fileDateTime: { label: 'Data', pipe: VALUES.date, searchable: true, sortable: true },
          description: { label: 'Descrizione', searchable: true, sortable: true },
          fileNameWithoutExtension: { label: 'Nome', searchable: true, sortable: true },
          fileExtension: { label: 'Estensione', searchable: true, sortable: true },
        },
      },
      {
        groupId: 'anagrafica',
        label: 'Anagrafica',
        columns: {
          idAnagrafica: { label: 'ID Anagrafica', searchable: true, sortable: true },
          anagrafica: { label: 'Ragione sociale', prop: 'ragSoc', searchable: true, sortable: true },
        },
      },
    ],
    actions: {
      'download-file-button': { prop: 'idDownl', label: 'Download file' },
    },
  });
