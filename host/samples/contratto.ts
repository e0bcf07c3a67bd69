import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { Samples, detail } from './sample';

export const contratto: Samples = {
  'zel-dettaglio-contratto': {
    inputs: { detailConfig: detail('statoriga', 'prodotto', 'datainiziovalidita', 'indirizzo', 'pod') },
    actions: [new UseFornitura({ idRigaContratto: 5001 }, 'local')],
  },
};
