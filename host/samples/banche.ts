import { UseBanche } from '@vesk-front/banche/store/banche.actions';
import { Samples, detail } from './sample';

export const banche: Samples = {
  'zel-banca-appoggio': { inputs: { detailConfig: detail('abi', 'cab', 'iban') } },
  'zel-dettaglio-banca': {
    inputs: { detailConfig: detail('descrizioneAbi', 'iban', 'statoAllineamento', 'mandatoValidoDal') },
    actions: [new UseBanche(601)],
  },
};
