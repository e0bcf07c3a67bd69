/*
 * Describes the land registry data of a site: the shared group of the site, then the declaration.
 * The declaration's values are nested in the record, so its group has a `path` that `detailSource`
 * puts before each key: `stato` is read from `dichiarazioneCatastale.stato`.
 */
import { VALUES } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';
import { SEDE_GROUP } from './sede-group';

export function generateDetailConfig(): DetailSourceConfig {
  // The path does not become part of `fieldRef`, so a screen configures plain `stato`, and no key
  // of the declaration may repeat one of `SEDE_GROUP`. The declaration has no `showFn`, so its
  // card shows for any record once a screen configures one of its fields.
  return detailSource('[dati-catastali] dettaglio', [
    SEDE_GROUP,
    {
      groupId: 'dichiarazione',
      label: 'Dichiarazione',
      path: 'dichiarazioneCatastale',
      fields: {
        iddichiarazione: { label: 'ID' },
        stato: { label: 'Stato Dichiarazione' },
        validoDal: { label: 'Valida dal', pipe: VALUES.date },
        validoAl: { label: 'Valida fino al', pipe: VALUES.date },
        dataDichiarazione: { label: 'Data dichiarazione', pipe: VALUES.date },
        tipoImmobile: { label: 'Tipo immobile' },
        titoloUtilizzoImmobile: { label: 'Tipo utilizzo immobile' },
        codComuneCatastale: { label: 'Codice comune catastale' },
        comuneCatastale: { label: 'Comune catastale' },
        indTipo: { label: 'Tipo indirizzo' },
        indToponimo: { label: 'Toponimo' },
        indNumero: { label: 'Numero' },
        edificio: { label: 'Edificio' },
        scala: { label: 'Scala' },
        piano: { label: 'Piano' },
        interno: { label: 'Interno' },
        subalterno: { label: 'Subalterno' },
        foglio: { label: 'Foglio' },
        sezioneUrbana: { label: 'Sezione urbana' },
        particella: { label: 'Particella' },
        particellaTavolareSuffisso: { label: 'Particella tavolare suffisso' },
        tipoParticella: { label: 'Tipo Particella' },
        qualificaTitolareUtenza: { label: 'Qualifica titolare utenza' },
        livelloIscrizioneCatasto: { label: 'Livello iscrizione catasto' },
      },
    },
  ]);
}
