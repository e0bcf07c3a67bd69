import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';
import { SEDE_GROUP } from './sede-group';

export function generateDetailConfig(pipes: VeskPipeService): DetailSourceConfig {
  const shortDatePipe = pipes.createPipe(VeskPipes.Date, 'shortDate');

  return detailSource('[dati-catastali] dettaglio', [
    SEDE_GROUP,
    {
      groupId: 'dichiarazione',
      label: 'Dichiarazione',
      path: 'dichiarazioneCatastale',
      fields: [
        { fieldRef: 'iddichiarazione', label: 'ID' },
        { fieldRef: 'stato', label: 'Stato Dichiarazione' },
        { fieldRef: 'validoDal', label: 'Valida dal', pipe: shortDatePipe },
        { fieldRef: 'validoAl', label: 'Valida fino al', pipe: shortDatePipe },
        { fieldRef: 'dataDichiarazione', label: 'Data dichiarazione', pipe: shortDatePipe },
        { fieldRef: 'tipoImmobile', label: 'Tipo immobile' },
        { fieldRef: 'titoloUtilizzoImmobile', label: 'Tipo utilizzo immobile' },
        { fieldRef: 'codComuneCatastale', label: 'Codice comune catastale' },
        { fieldRef: 'comuneCatastale', label: 'Comune catastale' },
        { fieldRef: 'indTipo', label: 'Tipo indirizzo' },
        { fieldRef: 'indToponimo', label: 'Toponimo' },
        { fieldRef: 'indNumero', label: 'Numero' },
        { fieldRef: 'edificio', label: 'Edificio' },
        { fieldRef: 'scala', label: 'Scala' },
        { fieldRef: 'piano', label: 'Piano' },
        { fieldRef: 'interno', label: 'Interno' },
        { fieldRef: 'subalterno', label: 'Subalterno' },
        { fieldRef: 'foglio', label: 'Foglio' },
        { fieldRef: 'sezioneUrbana', label: 'Sezione urbana' },
        { fieldRef: 'particella', label: 'Particella' },
        { fieldRef: 'particellaTavolareSuffisso', label: 'Particella tavolare suffisso' },
        { fieldRef: 'tipoParticella', label: 'Tipo Particella' },
        { fieldRef: 'qualificaTitolareUtenza', label: 'Qualifica titolare utenza' },
        { fieldRef: 'livelloIscrizioneCatasto', label: 'Livello iscrizione catasto' },
      ],
    },
  ]);
}
