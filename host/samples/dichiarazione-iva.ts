import { UseDichiarazioneiva } from '@vesk-front-root/start/public-api';
import { Samples, detail, page, table } from './sample';

const declaration = {
  detailConfig: detail(
    'numDichIntento',
    'dataInizio',
    'dataFine',
    'limiteImponibile',
    'descrizioneArticolo',
    'utility',
    'ufficioIva',
    'dataAccettazione',
    'note',
  ),
};

export const dichiarazioneIva: Samples = {
  'zel-lista-dichiarazione-iva': {
    inputs: {
      tblConfig: table(
        ['numDichIntento', 'articolo', 'dataInizio', 'dataFine', 'codutility'],
        ['numDichIntento', 'dataInizio'],
        { gotodichiarazioneivadetail: page('zel-dettaglio-dichiarazione-iva', declaration) },
      ),
    },
  },
  'zel-dettaglio-dichiarazione-iva': {
    inputs: declaration,
    actions: [new UseDichiarazioneiva({ iddichiarazione: 901, idanagrafica: 1003 }, 'local')],
  },
};
