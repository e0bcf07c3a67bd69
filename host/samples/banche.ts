import { UseBanche } from '@vesk-front-root/start/public-api';
import { Samples, detail, page, table } from './sample';

const bank = {
  detailConfig: detail('descrizioneAbi', 'iban', 'statoAllineamento', 'mandatoValidoDal'),
  showContrattiTable: true,
  tableConfig: table(['codutility', 'indirizzo', 'prodotto']),
};

export const banche: Samples = {
  'zel-banca-appoggio': { inputs: { detailConfig: detail('abi', 'cab', 'iban') } },
  'zel-dettaglio-banca': { inputs: bank, actions: [new UseBanche(601)] },
  'zel-table-banche': {
    inputs: {
      tableConfig: table(['descrizioneAbi', 'iban', 'statoAllineamento'], undefined, {
        'navigate-to-dettaglio-banca': page('zel-dettaglio-banca', bank),
      }),
    },
  },
};
