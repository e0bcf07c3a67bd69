/*
 * Describes the history of complaints with their customer, and links each row to its detail.
 */
import { tableSource } from '../../models/table-source-config';
import { date, ragioneSociale } from './shared-columns';

/**
 * `datpmo` is the request date; the spread of `date` gives it format and width, while the search
 * flag is added here, as `date` carries none. The link takes `idreclamo`, the field also shown as
 * the ID.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[reclamo] storico-reclami',
    groups: [
      {
        groupId: 'reclamo',
        label: 'Reclamo',
        columns: {
          idreclamo: { label: 'ID', searchable: true, sortable: true },
          motivoReclamo: { label: 'Motivo', searchable: true, sortable: true },
          dettagli: { label: 'Dettagli', searchable: true },
          datpmo: { label: 'Data Richiesta', ...date, searchable: true, sortable: true },
          descrizioneStato: { label: 'Stato', searchable: true, sortable: true },
          descrizioneStep: { label: 'Step', searchable: true, sortable: true },
          descrizioneFornitore: { label: 'Fornitore', searchable: true, sortable: true },
        },
      },
      { groupId: 'anagrafica', label: 'Anagrafica', columns: { anagraficaRagSoc: ragioneSociale } },
    ],
    actions: {
      gotoreclamodetail: { prop: 'idreclamo', label: 'Navigazione dettaglio reclamo', hasLink: true },
    },
  });
