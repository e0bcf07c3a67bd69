import { UseContatto } from '@vesk-front-root/start/public-api';
import { Samples, detail, page, table } from './sample';

const contact = {
  detailConfig: detail('nome', 'cognome', 'username', 'eMail', 'cellulare', 'unifiedStatusDescription'),
  enableEditStatus: true,
};

export const contatto: Samples = {
  'zel-contatti-table': {
    inputs: {
      tableConfig: table(['nome', 'cognome', 'username', 'eMail', 'unifiedStatusDescription'], undefined, {
        dettaglioContatto: page('zel-contatto-detail', contact),
      }),
    },
  },
  'zel-contatto-detail': {
    inputs: contact,
    actions: [new UseContatto(1011, 'WEB')],
  },
};
