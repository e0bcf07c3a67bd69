import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(pipes: VeskPipeService): DetailSourceConfig {
  const shortDatePipe = pipes.createPipe(VeskPipes.Date, 'shortDate');

  return detailSource('[dichiarazione-iva] dettaglio', [
    {
      groupId: 'dichiarazione',
      label: 'Dichiarazione',
      fields: [
        { fieldRef: 'iddichiarazione', label: 'ID' },
        { fieldRef: 'idFornitore', label: 'ID Fornitore', prop: 'idfornitore' },
        { fieldRef: 'fornitore', label: 'Fornitore' },
        { fieldRef: 'idAnagrafica', label: 'Anagrafica', prop: 'idanagrafica' },
        { fieldRef: 'dataInizio', label: 'Data inizio validità', pipe: shortDatePipe },
        { fieldRef: 'dataFine', label: 'Data fine validità', pipe: shortDatePipe },
        { fieldRef: 'limiteImponibile', label: 'Limite imponibile' },
        { fieldRef: 'codInterno', label: 'Codice Interno' },
        { fieldRef: 'codCliente', label: 'Codice cliente' },
        { fieldRef: 'dataCliente', label: 'Data inserimento cliente', pipe: shortDatePipe },
        { fieldRef: 'numDichIntento', label: 'Numero dichiarazione intento' },
        { fieldRef: 'dataAccettazione', label: 'Data accettazione', pipe: shortDatePipe },
        { fieldRef: 'articolo', label: 'Codice articolo' },
        { fieldRef: 'note', label: 'Note' },
        { fieldRef: 'ufficioIva', label: 'Ufficio iva' },
        { fieldRef: 'descrizioneArticolo', label: 'Descrizione Articolo' },
        { fieldRef: 'codUtility', label: 'Codici utility di riferimento', prop: 'codutility' },
        { fieldRef: 'utility', label: 'Descrizione utility di riferimento' },
      ],
    },
  ]);
}
