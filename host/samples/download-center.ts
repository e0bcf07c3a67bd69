import { Samples, table } from './sample';

export const downloadCenter: Samples = {
  'zel-elenco-downloads': {
    inputs: {
      selectedVisibilities: ['PUBLIC', 'ANAGRAFICA', 'SEGMENT'],
      tableConfigInput: {
        ...table(
          ['fileDateTime', 'idCategory', 'description', 'anagrafica'],
          ['fileDateTime', 'description'],
          { 'download-file-button': null },
        ),
        defaultSortFieldRef: 'fileDateTime',
        defaultSortOrder: 'DESC',
      },
      multipleDownload: true,
      visibilitaEstesaCapogruppo: 2,
      showFilterPeriodDefaultValues: true,
      showFilterPeriodFreeDates: true,
    },
  },
};
