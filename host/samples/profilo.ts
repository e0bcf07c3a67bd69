import { deployment } from '@vesk-front-root/start/public-api';
import { Samples } from './sample';

const PRIVACY = deployment.privacyPage;
const canaliContatto = [
  { id: 1, description: 'Email' },
  { id: 2, description: 'SMS' },
  { id: 3, description: 'Telefono' },
];

export const profilo: Samples = {
  'zel-edit-canali-contatto-profilo': {
    data: { save: true, dataSet: { preferenzeCanaliContatto: '1,2' }, canaliContatto },
  },
  'zel-edit-info-profilo': {
    data: {
      fields: [{ fieldRef: 'telefono1', prop: 'telefono1', label: 'Telefono' }],
      dataSet: { telefono1: null },
    },
  },
  'zel-edit-privacy-profilo': {
    data: {
      fields: [{ fieldRef: 'privacycommercialeterzi', prop: 'privacyCommercialeTerzi' }],
      links: { linkPrivacyCommercialeTerzi: PRIVACY },
      dataSet: {},
    },
  },
  'zel-info-profilo': {
    inputs: {
      fieldsConfig: {
        email: { visible: true },
        cellulare: { visible: true },
        telefono1: { visible: true },
      },
      privacyConfig: {
        linkInformativa: PRIVACY,
        linkPrivacyCommerciale: PRIVACY,
        linkPrivacyCommercialeTerzi: PRIVACY,
      },
      notificationsConfig: [
        { idNotificaCategoria: 1, idCanaliNotifica: [1, 2], description: 'Bollette e pagamenti' },
        { idNotificaCategoria: 2, idCanaliNotifica: [1, 2], description: 'Richieste e contratti' },
      ],
    },
  },
  'zel-registrazione': {
    inputs: {
      fieldsConfig: {
        user_sesso: { visible: true },
        user_email: { visible: true, required: true },
        user_confermaemail: { visible: true },
        user_cell: { visible: true },
        user_confermapassword: { visible: true },
      },
      privacyConfig: { linkInformativa: PRIVACY, linkPrivacyCommerciale: PRIVACY },
    },
  },
  'zel-validazione-otp': {
    data: {
      phoneNumber: '+393331000108',
      smsText: 'Il codice è {otp}',
      validationType: 'OtpLogIn',
      logIn: { username: 'dario.costa', password: 'Benvenuto1' },
    },
  },
  'zel-edit-password-profilo': { data: {} },
  'zel-inserimento-nuova-password-modal': { data: { token: 'password/maria.bellincioni' } },
  'zel-link-non-valido-modal': { data: {} },
  'zel-mail-confermata-modal': { data: { eMailConfirmed: true, userEnabled: true } },
};
