import { Samples, table } from './sample';

const show = { customFilters: true, chart: true, table: true, excelExportAction: true };
const config = { defaultLastMonths: 5, show };
/** For single tables: their export button only notifies the page around them, and this page exports nothing. */
const withoutExport = { ...config, show: { ...show, excelExportAction: false } };
const electricityTable = table(
  ['competenza', 'f0', 'f1', 'f2', 'f3', 'fp', 'op', 'tot'],
  ['competenza', 'tot'],
);
const gasTable = table(['competenza', 'pcs', 'prelieviGJ', 'prelieviSMC'], ['competenza', 'prelieviSMC']);
const sites = [
  {
    idsede: 7001,
    idanagrafica: 1001,
    podpdr: 'IT001E48271635',
    indirizzo: 'Via Giuseppe Garibaldi 145/B',
    cap: '42121',
    provincia: 'RE',
    indirizzoFull: "Via Giuseppe Garibaldi 145/B, 42121 Reggio Nell'Emilia (RE)",
  },
];
const gasSites = [{ ...sites[0], idsede: 7002, podpdr: '03081000518832' }];
const filters = {
  dataDal: '2025-10-01T00:00:00',
  dataAl: '2026-03-01T00:00:00',
  idSedi: [7001],
  idAnagrafica: [1001],
};

export const consumiFatturati: Samples = {
  'zel-consumi-fatturati-container': {
    inputs: {
      utilities: ['EE', 'GAS'],
      showConfiguration: show,
      tableEEConfig: electricityTable,
      tableGasConfig: gasTable,
    },
  },
  'zel-consumi-filters': { inputs: { isEnergia: true, sedi: sites, initConsumiFilters: filters } },
  'zel-consumi-energia': {
    inputs: { config, tableConfig: electricityTable, consumiFilters: filters, sedi: sites },
  },
  'zel-consumi-gas': {
    inputs: {
      config,
      tableConfig: gasTable,
      consumiFilters: { ...filters, idSedi: [7002] },
      sedi: gasSites,
    },
  },
  'zel-table-consumi-energia': {
    inputs: {
      config: withoutExport,
      tableConfig: electricityTable,
      consumi$: [
        { competenza: '2026-02-01T00:00:00', f0: 0, f1: 82, f2: 59, f3: 76, fp: 0, op: 0, tot: 217 },
      ],
    },
  },
  'zel-table-consumi-gas': {
    inputs: {
      config: withoutExport,
      tableConfig: gasTable,
      consumi$: [{ competenza: '2026-02-01T00:00:00', pcs: 38.1, prelieviGJ: 6.55, prelieviSMC: 172 }],
    },
  },
  'zel-month-year-picker': { inputs: { placeholder: 'Dal mese' } },
  'zel-sedi-picker': {
    inputs: {
      sedi: sites,
      columns: [
        { prop: 'podpdr', name: 'POD', searchable: true },
        { prop: 'indirizzo', searchable: true },
        { prop: 'cap', name: 'CAP', searchable: true },
        { prop: 'provincia', searchable: true },
      ],
    },
  },
};
