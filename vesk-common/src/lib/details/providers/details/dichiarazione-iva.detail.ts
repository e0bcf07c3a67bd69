import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(pipes: VeskPipeService): DetailSourceConfig {
  const shortDatePipe = pipes.createPipe(VeskPipes.Date, 'shortDate');

  return detailSource('[dichiarazione-iva] dettaglio', [
    {
      groupId: 'dichiarazione',
      label: 'Dichiarazione',
      fields: {
        iddichiarazione: { label: 'ID' },
        idFornitore: { label: 'ID Fornitore', prop: 'idfornitore' },
        fornitore: { label: 'Fornitore' },
        idAnagrafica: { label: 'Anagrafica', prop: 'idanagrafica' },
        dataInizio: { label: 'Data inizio validità', pipe: shortDatePipe },
        dataFine: { label: 'Data fine validità', pipe: shortDatePipe },
        limiteImponibile: { label: 'Limite imponibile' },
        codInterno: { label: 'Codice Interno' },
        codCliente: { label: 'Codice cliente' },
        dataCliente: { label: 'Data inserimento cliente', pipe: shortDatePipe },
        numDichIntento: { label: 'Numero dichiarazione intento' },
        dataAccettazione: { label: 'Data accettazione', pipe: shortDatePipe },
        articolo: { label: 'Codice articolo' },
        note: { label: 'Note' },
        ufficioIva: { label: 'Ufficio iva' },
        descrizioneArticolo: { label: 'Descrizione Articolo' },
        codUtility: { label: 'Codici utility di riferimento', prop: 'codutility' },
        utility: { label: 'Descrizione utility di riferimento' },
      },
    },
  ]);
}
