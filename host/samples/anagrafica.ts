import { Samples, detail, page } from './sample';

export const anagrafica: Samples = {
  'zel-dettaglio-anagrafica': {
    inputs: {
      detailConfig: {
        ...detail('idanagrafica', 'ragsoc', 'cfisc', 'tipoInvioFattura', 'aidIndici_ScadenzaBonus'),
        grouped: true,
      },
      enableTicketModalitaInvioFattura: true,
      linkTicketModalitaInvioFattura: page('zel-nuovo-reclamo', { idMotiviReclamoConfig: 331 }),
    },
  },
};
