import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateProfileInfoConfig(): DetailSourceConfig {
  return detailSource('[profilo] info', [
    {
      groupId: 'datianagrafici',
      label: 'Dati anagrafici',
      fields: {
        nome: { label: 'Nome' },
        cognome: { label: 'Cognome' },
        codicefiscale: { label: 'Codice fiscale', prop: 'cFisc' },
      },
    },
    {
      groupId: 'daticontatto',
      label: 'Dati di contatto',
      fields: {
        email: { label: 'Email', editable: true },
        cellulare: { label: 'Cellulare', editable: true },
        telefono1: { label: 'Telefono', editable: true },
        telefono2: { label: 'Telefono secondario', editable: true },
        fax: { label: 'Fax', editable: true },
      },
    },
  ]);
}

export function generateProfilePrivacyConfig(): DetailSourceConfig {
  return detailSource('[profilo] privacy', [
    {
      groupId: 'privacy',
      label: 'Privacy',
      fields: {
        privacycontrattuale: {
          label: 'Autorizzo al trattamento dei miei dati ai sensi del Regolamento (UE) 2016/679',
          prop: 'privacyContrattuale',
        },
        privacycommerciale: {
          label: 'Autorizzo al trattamento dei miei dati con finalità di marketing',
          prop: 'privacyCommerciale',
          editable: true,
        },
        preferenzecanalicontatto: {
          label: 'Preferenze canali di contatto',
          prop: 'preferenzeCanaliContatto',
          editable: true,
        },
        privacycommercialeterzi: {
          label: 'Autorizzo alla comunicazione dei miei dati a terzi',
          prop: 'privacyCommercialeTerzi',
          editable: true,
        },
        privacyprofilazioneconsumo: {
          label: 'Autorizzo al trattamento dei miei dati con finalità di profilazione',
          prop: 'privacyProfilazioneConsumo',
          editable: true,
        },
      },
    },
  ]);
}
