import { forecast } from './misure-elettriche';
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

const points = [
  {
    idsede: 7001,
    idanagrafica: 1001,
    podpdr: 'IT001E48271635',
    descrizioneSede: 'CASA',
    indirizzoFull: 'Via Giuseppe Garibaldi 145/B',
  },
];
const curveTable = table(
  ['pod', 'date', 'giornosettimana', 'unitamisura', 'previsioni_orarie'],
  ['pod', 'date'],
);
const viewer = { inputs: { tableConfig: curveTable, excelExportAction: true } };

export const previsioni: Samples = {
  'zel-invio-previsioni-consumo': upload,
  'zel-invio-previsioni-produzione': upload,
  'zel-storico-previsioni-consumo': history,
  'zel-storico-previsioni-produzione': history,
  'zel-show-previsioni': viewer,
  'zel-show-previsioni-consumo': viewer,
  'zel-show-previsioni-produzione': viewer,
  'zel-previsioni-curve-filters': { inputs: { sedi$: points, sediLimit: 6 } },
  'zel-previsioni-curve-table': {
    inputs: {
      sedi$: points,
      misureCurve$: { IT001E48271635: [{ day: '2026-03-02T00:00:00', measures: forecast }] },
      tableConfig: curveTable,
    },
  },
};
