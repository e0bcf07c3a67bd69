import { UseCreditcard } from '@vesk-front-root/start/public-api';
import { Samples, detail, page, table } from './sample';

const card = {
  detailConfig: detail('pAN', 'cardType', 'holder', 'expiryMonth', 'expiryYear', 'dataInserimento'),
  showContrattiTable: true,
  tableConfig: table(['codutility', 'indirizzo', 'prodotto']),
};

export const creditcard: Samples = {
  'zel-creditcard-list': {
    inputs: {
      tableConfig: table(['pAN', 'cardType', 'holder', 'dataInserimento'], undefined, {
        'navigate-to-creditcard-detail': page('zel-creditcard-detail', card),
      }),
    },
  },
  'zel-creditcard-detail': { inputs: card, actions: [new UseCreditcard(1001)] },
};
