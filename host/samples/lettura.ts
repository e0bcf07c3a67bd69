import { UseFornitura } from '@vesk-front-root/start/public-api';
import { Samples, table } from './sample';

export const readings = table(['data', 'lettura', 'origineDati']);

const place = {
  indirizzo: 'Via Giuseppe Garibaldi 145/B',
  localita: "Reggio Nell'Emilia",
  canInsertLettura: true,
};
const gas = {
  ...place,
  idrigaContratto: 5002,
  idsede: 7002,
  codUtility: 'GAS',
  codicePunto: '03081000518832',
};
const electricity = {
  ...place,
  idrigaContratto: 5001,
  idsede: 7001,
  codUtility: 'EE',
  codicePunto: 'IT001E48271635',
};

export const lettura: Samples = {
  'zel-inserimento-lettura-button': { note: 'Questo pulsante avvisa solo la pagina, che apre il modulo.' },
  'zel-inserimento-lettura-gas-form': { inputs: { forniture: [gas] } },
  'zel-inserimento-lettura-energia-form': { inputs: { forniture: [electricity] } },
  'zel-inserimento-lettura-modal': { data: { forniture: [gas], codUtility: 'GAS' } },
  'zel-inserimento-lettura': { inputs: { codUtility: 'GAS' } },
  'zel-storico-letture': {
    inputs: { codUtility: 'GAS', tableConfig: readings },
    actions: [new UseFornitura({ idRigaContratto: 5002 }, 'local')],
  },
};
