import { UseFornitura } from '@vesk-front-root/start/public-api';
import { Samples, detail, page, table } from './sample';

const site = { detailConfig: detail('tipiSede', 'indirizzo', 'localita', 'provincia', 'cap', 'pod', 'pdr') };

export const sede: Samples = {
  'zel-lista-sedi': {
    inputs: {
      tblConfig: table(['indirizzo', 'localita', 'cap', 'tipiSede'], undefined, {
        gotosededetail: page('zel-dettaglio-sede', site),
      }),
    },
  },
  'zel-dettaglio-sede': {
    inputs: site,
    actions: [new UseFornitura({ idSede: 7001 }, 'local')],
  },
};
