import { UseContatto } from '@vesk-front/contatto/store/contatti.actions';
import { Samples, detail, table } from './sample';

export const contatto: Samples = {
  'zel-contatti-table': {
    inputs: {
      tableConfig: table(['nome', 'cognome', 'username', 'eMail', 'unifiedStatusDescription'], 2, {
        dettaglioContatto: '/zel-contatto-detail',
      }),
    },
  },
  'zel-contatto-detail': {
    inputs: {
      detailConfig: detail('nome', 'cognome', 'username', 'eMail', 'cellulare', 'unifiedStatusDescription'),
      enableEditStatus: true,
    },
    actions: [new UseContatto(1011, 'WEB')],
  },
};
