import { DATI_CATASTALI, UseFornitura } from '@vesk-front-root/start/public-api';
import { Samples, detail, page, table } from './sample';

const REQUIRED = ['idtipoImmobile', 'codComuneCatastale', 'comuneCatastale', 'foglio', 'particella'];

const form = {
  fieldsConfig: Object.fromEntries(
    Object.keys(DATI_CATASTALI).map((name) => [name, { visible: true, required: REQUIRED.includes(name) }]),
  ),
  continueLink: 'zel-lista-dati-catastali',
};

const declaration = {
  detailConfig: {
    ...detail(
      'descrizioneSede',
      'localita',
      'stato',
      'dataDichiarazione',
      'validoDal',
      'validoAl',
      'tipoImmobile',
      'codComuneCatastale',
      'comuneCatastale',
      'foglio',
      'particella',
      'subalterno',
    ),
    grouped: true,
  },
};

export const datiCatastali: Samples = {
  'zel-lista-dati-catastali': {
    inputs: {
      tipiSede: [5, 6],
      tblConfig: table(
        ['descrizioneSede', 'localita', 'tipiSede', 'dichiarazioneCatastale'],
        ['descrizioneSede', 'dichiarazioneCatastale'],
        {
          gotodaticatastalidetail: page('zel-dettaglio-dati-catastali', declaration),
          gotodaticatastalinewedit: page('zel-inserimento-dati-catastali', form),
        },
      ),
    },
  },
  'zel-inserimento-dati-catastali': { inputs: form },
  'zel-dettaglio-dati-catastali': {
    inputs: declaration,
    actions: [new UseFornitura({ idSede: 7002 }, 'local')],
  },
};
