import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { Samples, detail } from './sample';

export const sede: Samples = {
  'zel-dettaglio-sede': {
    inputs: { detailConfig: detail('tipiSede', 'indirizzo', 'localita', 'provincia', 'cap', 'pod') },
    actions: [new UseFornitura({ idSede: 7001 }, 'local')],
  },
};
