import { Samples } from './sample';

export const ticketing: Samples = {
  'zel-reclamo-form': {
    inputs: {
      config: {
        motiviReclamoConfigResource: {
          motiviReclamoConfig: {
            idMotivoReclamo: 22,
            minNumeroSedi: 1,
            maxNumeroSedi: 2,
            sediInFornitura: true,
            idStatoReclamo: 1,
            idStep: 1,
            codUtility: 'EE',
          },
        },
      },
    },
  },
};
