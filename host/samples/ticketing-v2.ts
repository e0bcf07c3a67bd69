import { UseReclamo } from '@vesk-front-root/start/public-api';
import { Samples } from './sample';

export const ticketingV2: Samples = {
  'zel-ticket-button': {
    inputs: {
      idMotiviReclamoConfig: 322,
      buttonLabel: 'Invia un reclamo',
      customMessage: '<p>Per i guasti chiama subito il numero <b>803 500</b>.</p>',
      links: { storicoReclami: 'zel-storico-reclami', baseSingoloReclamo: 'zel-ticket-viewer' },
      smsText: 'Il tuo codice Zanfor è {otp}',
      salvaBozzaEnabled: true,
    },
  },
  'zel-ticket-viewer': { actions: [new UseReclamo(7004, 'local')] },
};
