import { Samples } from './sample';

export const common: Samples = {
  'zel-content': { note: 'Questo widget mostra solo ciò che la pagina ci mette dentro.' },
  'zel-excel-dialog': { data: { hasALotOfSedi: true } },
  'zel-utility-icon': { inputs: { codUtility: 'GAS' } },
};
