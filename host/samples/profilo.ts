import { Samples } from './sample';

const canaliContatto = [
  { id: 1, description: 'Email' },
  { id: 2, description: 'SMS' },
  { id: 3, description: 'Telefono' },
];

export const profilo: Samples = {
  'zel-edit-canali-contatto-profilo': {
    data: { save: true, dataSet: { preferenzeCanaliContatto: '1,2' }, canaliContatto },
  },
  'zel-edit-privacy-profilo': {
    data: {
      fields: [{ fieldRef: 'privacycommercialeterzi', prop: 'privacyCommercialeTerzi' }],
      links: { linkPrivacyCommercialeTerzi: 'https://example.it/privacy' },
      dataSet: {},
    },
  },
  'zel-validazione-otp': {
    data: {
      phoneNumber: '+39 333 1000108',
      smsText: 'Il codice è {otp}',
      validationType: 'OtpLogIn',
      logIn: { username: 'dario.costa', password: 'Benvenuto1' },
    },
  },
};
