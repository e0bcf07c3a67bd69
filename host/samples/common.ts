import { Samples } from './sample';

export const common: Samples = {
  'zel-excel-dialog': { data: { hasALotOfSedi: true } },
  'zel-utility-icon': { inputs: { codUtility: 'GAS' } },
};
