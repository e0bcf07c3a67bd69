import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { Samples, detail, table } from './sample';

export const sede: Samples = {
  'zel-lista-sedi': {
    inputs: {
      tblConfig: table(['indirizzo', 'localita', 'cap', 'tipiSede'], 2, {
        gotosededetail: '/zel-dettaglio-sede',
      }),
    },
  },
  'zel-dettaglio-sede': {
    inputs: { detailConfig: detail('tipiSede', 'indirizzo', 'localita', 'provincia', 'cap', 'pod') },
    actions: [new UseFornitura({ idSede: 7001 }, 'local')],
  },
};
