import { Samples } from './sample';

export const moduli: Samples = {
  'zel-mobile-friendly': {
    note: 'Questo widget non mostra nulla: aggiunge alla pagina gli stili per gli schermi piccoli.',
  },
};
