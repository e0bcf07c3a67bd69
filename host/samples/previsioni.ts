import { Samples, table } from './sample';

const upload = {
  inputs: {
    pasteUploadEnabled: true,
    fileUploadEnabled: true,
    columnTemplateEnabled: true,
    tableTemplateEnabled: true,
  },
};
const history = {
  inputs: {
    tableConfig: table(
      [
        'dataRicezione',
        'originalFileName',
        'pod',
        'dataInizioPrevisione',
        'dataFinePrevisione',
        'statoPrevisione',
      ],
      ['dataRicezione', 'statoPrevisione'],
      { download: null },
    ),
  },
};

export const previsioni: Samples = {
  'zel-invio-previsioni-consumo': upload,
  'zel-invio-previsioni-produzione': upload,
  'zel-storico-previsioni-consumo': history,
  'zel-storico-previsioni-produzione': history,
};
