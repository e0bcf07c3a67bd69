import { UseReclamo } from '@vesk-front-root/start/public-api';
import { Samples, page, table } from './sample';

export const ticketing: Samples = {
  'zel-nuovo-reclamo': {
    inputs: {
      idMotiviReclamoConfig: 322,
      customMessage: '<p>Per i guasti chiama subito il numero <b>803 500</b>.</p>',
      links: { storicoReclami: 'zel-storico-reclami', baseSingoloReclamo: 'zel-singolo-reclamo' },
      smsText: 'Il tuo codice Zanfor è {otp}',
    },
  },
  'zel-storico-reclami': {
    inputs: {
      tableConfig: {
        ...table(
          ['idreclamo', 'motivoReclamo', 'datpmo', 'descrizioneStato'],
          ['motivoReclamo', 'descrizioneStato'],
          { gotoreclamodetail: page('zel-singolo-reclamo', {}) },
        ),
        defaultSortFieldRef: 'datpmo',
        defaultSortOrder: 'DESC',
      },
    },
  },
  'zel-reclamo-dialog': {
    data: {
      motiviReclamoConfigResource: {
        motiviReclamoConfig: { idMotivoReclamo: 19, idStatoReclamo: 1, idStep: 1, maxNumeroSedi: 0 },
        motiviReclamoDynamicConfig: null,
      },
    },
  },
  'zel-singolo-reclamo': { actions: [new UseReclamo(7004, 'local')] },
};
