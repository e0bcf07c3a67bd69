import { Samples } from './sample';

export const userInfo: Samples = {
  'zel-cambio-anagrafica-modal': {
    data: {
      anagrafiche: [
        { idAnagrafica: 1003, ragSoc: 'STUDIO CONTI AMMINISTRAZIONI' },
        { idAnagrafica: 1031, ragSoc: 'CONDOMINIO AURORA' },
      ],
    },
  },
};
