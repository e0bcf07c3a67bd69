import { UseFornitura } from '@vesk-front-root/start/public-api';
import { readings } from './lettura';
import { Samples, detail, page, table } from './sample';

const contract = {
  detailConfig: detail('statoriga', 'prodotto', 'datainiziovalidita', 'indirizzo', 'pod', 'pdr'),
};

export const contratto: Samples = {
  'zel-lista-contratti': {
    inputs: {
      tableConfig: table(
        ['codutility', 'indirizzo', 'localita', 'codicepunto', 'statoriga', 'prodotto'],
        ['codutility', 'indirizzo', 'localita'],
        {
          gotocontrattodetail: page('zel-dettaglio-contratto', contract),
          storicoletturelink: page('zel-storico-letture', { tableConfig: readings }),
        },
      ),
    },
  },
  'zel-dettaglio-contratto': {
    inputs: contract,
    actions: [new UseFornitura({ idRigaContratto: 5001 }, 'local')],
  },
};
