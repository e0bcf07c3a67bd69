import { Samples, table } from './sample';

const show = { chart: true, table: true, excelExportAction: true, monthsBehind: 1 };
const points = [
  { idSede: 7001, idAnagrafica: 1001, pod: 'IT001E48271635', indirizzoFull: 'Via Giuseppe Garibaldi 145/b' },
];
const hours = Array.from({ length: 25 }, (_, hour) => (hour < 24 ? 20 + hour : null));
const day = { day: '2026-03-02T00:00:00', measures: hours, prev: hours, rea: hours };
const curves = { IT001E48271635: [day] };
const cosPhi = { IT001E48271635: [{ ...day, cos: hours.map((value) => value && 0.9) }] };
const imbalance = {
  IT001E48271635: [{ ...day, sbilancio: hours, sbilancioPerc: hours, totMeasures: 756, totPrev: 756 }],
};
const bands = {
  IT001E48271635: [
    { month: '2026-01-01T00:00:00', idTipoFascia: 1, att: [90, 50, 40], rea: [30, 20, 10], potMax: 22 },
    { month: '2026-02-01T00:00:00', idTipoFascia: 1, att: [80, 50, 30], rea: [20, 10, 10], potMax: 21 },
  ],
};
const tipiFasce = [{ idTipoFascia: 1, descrizione: 'Due fasce', serie: ['Totale', 'F1', 'F2'] }];
const filtersConfig = {
  period: 'DAYS',
  misureConfig: [{ idConfig: 1, descrizione: 'Distributore' }],
  monthsBehind: 1,
};

const curveTable = table(['pod', 'date', 'giornosettimana', 'unitamisura', 'misure_orarie_quartorarie']);
const cosPhiTable = table(['date', 'unitamisura', 'giornosettimana', 'misure_orarie']);
const imbalanceTable = table(['date', 'fontedati', 'giornosettimana', 'totale', 'misure_orarie']);
const bandTable = table(['date', 'totAtt', 'attiva', 'totRea', 'reattiva', 'potMax']);

export const misureElettriche: Samples = {
  'zel-misure-elettriche-container': {
    inputs: {
      enable: { misurehh: true, cosphi: true, fasce: true, sbilancio: true },
      show: { ...show, massiveExportEnabled: true },
      table: { misurehh: curveTable, cosphi: cosPhiTable, fasce: bandTable, sbilancio: imbalanceTable },
      phiSoglie: [0.9, 0.95],
    },
  },
  'zel-misure-elettriche-filters': { inputs: { sedi$: points, filtersConfig$: filtersConfig } },
  'zel-dati-curve': { inputs: { sedi$: points, show, tableConfig: curveTable } },
  'zel-dati-cosphi': { inputs: { sedi$: points, show, tableConfig: cosPhiTable, phiSoglie: [0.9] } },
  'zel-dati-sbilancio': { inputs: { sedi$: points, show, tableConfig: imbalanceTable } },
  'zel-dati-fasce': {
    inputs: { sedi$: points, show: { ...show, monthsBehind: 12 }, tableConfig: bandTable },
  },
  'zel-dati-curve-chart': { inputs: { misureCurve$: curves } },
  'zel-dati-cosphi-chart': { inputs: { misure$: cosPhi, phiSoglie: [0.9] } },
  'zel-dati-sbilancio-chart': { inputs: { misure$: imbalance } },
  'zel-dati-fasce-chart': { inputs: { misure$: bands, tipiFasce$: tipiFasce } },
  'zel-dati-curve-table': { inputs: { misureCurve$: curves, tableConfig: curveTable } },
  'zel-dati-cosphi-table': { inputs: { misure$: cosPhi, tableConfig: cosPhiTable } },
  'zel-dati-sbilancio-table': { inputs: { misure$: imbalance, tableConfig: imbalanceTable } },
  'zel-dati-fasce-table': { inputs: { misure$: bands, tipiFasce$: tipiFasce, tableConfig: bandTable } },
};
