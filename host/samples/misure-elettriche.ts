import { Samples, table } from './sample';

const show = { chart: true, table: true, excelExportAction: true, monthsBehind: 1 };
const points = [
  { idSede: 7001, idAnagrafica: 1001, pod: 'IT001E48271635', indirizzoFull: 'Via Giuseppe Garibaldi 145/B' },
];
/** A day in kWh. */
const hours = [
  0.21, 0.17, 0.15, 0.14, 0.14, 0.16, 0.24, 0.36, 0.33, 0.26, 0.24, 0.27, 0.35, 0.33, 0.27, 0.25, 0.26, 0.33,
  0.45, 0.55, 0.53, 0.43, 0.33, 0.26,
];
const change = (by: (value: number, hour: number) => number) =>
  hours.map((value, hour) => Math.round(100 * by(value, hour)) / 100);
/** The customer's forecast for this day. */
export const forecast = change((value) => 0.15 + value / 2);
const day = { day: '2026-03-02T00:00:00', measures: hours, rea: change((value) => value * 0.48) };
const curves = { IT001E48271635: [day] };
const cosPhi = { IT001E48271635: [{ ...day, cos: hours.map(() => 0.9) }] };
const imbalance = {
  IT001E48271635: [
    {
      ...day,
      prev: forecast,
      sbilancio: change((value, hour) => value - forecast[hour]),
      sbilancioPerc: change((value, hour) => 100 * (value / forecast[hour] - 1)),
      totMeasures: 7.01,
      totPrev: 7.16,
      totSbilancio: -0.15,
      totSbilancioPerc: -2.09,
    },
  ],
};
const bands = {
  IT001E48271635: [
    {
      month: '2026-01-01T00:00:00',
      idTipoFascia: 1,
      att: [283, 108, 76, 99],
      rea: [128, 49, 34, 45],
      potMax: 2.5,
    },
    {
      month: '2026-02-01T00:00:00',
      idTipoFascia: 1,
      att: [217, 82, 59, 76],
      rea: [98, 37, 27, 34],
      potMax: 2.6,
    },
  ],
};
const tipiFasce = [{ idTipoFascia: 1, descrizione: 'Tre fasce', serie: ['Totale', 'F1', 'F2', 'F3'] }];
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
