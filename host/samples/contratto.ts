import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { Samples, detail, table } from './sample';

export const contratto: Samples = {
  'zel-lista-contratti': {
    inputs: {
      tableConfig: table(['codutility', 'indirizzo', 'localita', 'codicepunto', 'prodotto', 'statoriga'], 3, {
        gotocontrattodetail: '/zel-dettaglio-contratto',
        storicoletturelink: null,
      }),
    },
  },
  'zel-dettaglio-contratto': {
    inputs: { detailConfig: detail('statoriga', 'prodotto', 'datainiziovalidita', 'indirizzo', 'pod') },
    actions: [new UseFornitura({ idRigaContratto: 5001 }, 'local')],
  },
};
