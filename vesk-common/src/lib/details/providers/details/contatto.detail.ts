/*
 * Describes a contact and its user account as two groups. Neither group has a `path`, so
 * `username` is read from the same record as `nome`. Keys such as `cFisc` and `eMail` keep their
 * unusual capitals because they are also the paths in the record.
 */
import { VALUES, VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(pipes: VeskPipeService): DetailSourceConfig {
  // One formatter serves the four privacy fields, so a change to its options changes all of them.
  // `detailValue` hands it the raw flag before `detailText` looks for an empty value, so false is
  // formatted and not replaced by "-" at once.
  const booleanPipe = pipes.createPipe(VeskPipes.Boolean, { considerNull: true, isFemale: true });

  return detailSource('[contatto] dettaglio', [
    {
      groupId: 'contatto',
      label: 'Contatto',
      fields: {
        idContatto: { label: 'ID Contatto' },
        nome: { label: 'Nome' },
        cognome: { label: 'Cognome' },
        cFisc: { label: 'Codice Fiscale' },
        nascitaLuogo: { label: 'Comune di nascita' },
        nascitaProvincia: { label: 'Provincia di nascita' },
        nascitaData: { label: 'Data di nascita', pipe: VALUES.date },
        telefono1: { label: 'Telefono 1' },
        telefono2: { label: 'Telefono 2' },
        cellulare: { label: 'Cellulare' },
        fax: { label: 'Fax' },
        eMail: { label: 'E-mail' },
        tipoPersonaContatto: { label: 'Tipo Persona' },
        privacyContratto: { label: 'Privacy Contratto', pipe: booleanPipe },
        privacyCommerciale: { label: 'Privacy Commerciale', pipe: booleanPipe },
        privacyCommercialeTerzi: { label: 'Privacy Commerciale Terzi', pipe: booleanPipe },
        privacyProfilazioneConsumo: { label: 'Privacy Profilazione Consumo', pipe: booleanPipe },
      },
    },
    {
      groupId: 'utente',
      label: 'Utente',
      fields: {
        username: { label: 'Username' },
        unifiedStatusDescription: { label: 'Stato Utente' },
      },
    },
  ]);
}
