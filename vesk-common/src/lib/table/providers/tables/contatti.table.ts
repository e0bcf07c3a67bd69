import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { tableSource } from '../../models/table-source-config';
import { date } from './shared-columns';

export const generateTableConfig = (pipes: VeskPipeService) => {
  const yesNo = pipes.createPipe(VeskPipes.Boolean, { considerNull: true, isFemale: true });
  return tableSource({
    tableId: '[contatto] contatti-table',
    groups: [
      {
        groupId: 'contatto',
        label: 'Contatto',
        columns: {
          idContatto: { label: 'ID Contatto', searchable: true, sortable: true },
          nome: { label: 'Nome', searchable: true, sortable: true },
          cognome: { label: 'Cognome', searchable: true, sortable: true },
          cFisc: { label: 'Codice Fiscale', searchable: true },
          nascitaLuogo: { label: 'Comune di nascita', searchable: true },
          nascitaProvincia: { label: 'Provincia di nascita', searchable: true },
          nascitaData: { label: 'Data di nascita', ...date, sortable: true },
          telefono1: { label: 'Telefono 1', searchable: true },
          telefono2: { label: 'Telefono 2', searchable: true },
          cellulare: { label: 'Cellulare', searchable: true },
          fax: { label: 'Fax', searchable: true },
          eMail: { label: 'E-mail', searchable: true },
          tipoPersonaContatto: { label: 'Tipo Persona' },
        },
      },
      {
        groupId: 'utente',
        label: 'Utente',
        columns: {
          username: { label: 'Username', searchable: true, sortable: true },
          privacyContratto: { label: 'Privacy Contratto', pipe: yesNo, searchable: true, sortable: true },
          unifiedStatusDescription: { label: 'Stato Utente', sortable: true },
        },
      },
    ],
    actions: {
      dettaglioContatto: { prop: 'idContatto', label: 'Dettaglio', hasLink: true },
    },
  });
};
