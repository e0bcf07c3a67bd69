import { Samples, table } from './sample';

const readings = table(['data', 'lettura', 'origineDati']);

const forniture = [{ idRigaContratto: 5002, idSede: 7002, codicePunto: '03081000518832' }];

export const lettura: Samples = {
  'zel-inserimento-lettura-gas-form': { inputs: { forniture } },
  'zel-inserimento-lettura-energia-form': { inputs: { forniture } },
  'zel-inserimento-lettura-modal': { data: { forniture, codUtility: 'GAS' } },
  'zel-inserimento-lettura': { inputs: { codUtility: 'GAS', idRigaContratto: 5002 } },
  'zel-storico-letture': { inputs: { codUtility: 'GAS', idRigaContratto: 5002, tableConfig: readings } },
};
