import { Samples, table } from './sample';

const values = table(['data', 'valore', 'unitMeasure', 'descrizione']);

export const graficiIndici: Samples = {
  'zel-grafici-indici-container': {
    inputs: {
      enabledIndexes: [1, 2],
      showConfig: { chart: true, table: true, excelExportAction: true },
      tableConfig: { 1: values, 2: values },
    },
  },
};
