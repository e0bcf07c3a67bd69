import { Samples } from './sample';

export const demo: Samples = {
  'zel-demo-consumption-graphs': { note: 'Questo grafico mostra numeri casuali.' },
  'zel-demo-ticket-bs-dialog': { data: null },
};
