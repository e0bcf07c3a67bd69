import { VALUES } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(): DetailSourceConfig {
  return detailSource('[dichiarazione-iva] dettaglio', [
    {
      groupId: 'dichiarazione',
      label: 'Dichiarazione',
      fields: {
        iddichiarazione: { label: 'ID' },
        idFornitore: { label: 'ID Fornitore', prop: 'idfornitore' },
        fornitore: { label: 'Fornitore' },
        idAnagrafica: { label: 'Anagrafica', prop: 'idanagrafica' },
        dataInizio: { label: 'Data inizio validità', pipe: VALUES.date },
        dataFine: { label: 'Data fine validità', pipe: VALUES.date },
        limiteImponibile: { label: 'Limite imponibile', pipe: VALUES.money },
        codInterno: { label: 'Codice Interno' },
        codCliente: { label: 'Codice cliente' },
        dataCliente: { label: 'Data inserimento cliente', pipe: VALUES.date },
        numDichIntento: { label: 'Numero dichiarazione intento' },
        dataAccettazione: { label: 'Data accettazione', pipe: VALUES.date },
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
