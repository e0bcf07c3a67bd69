import { Samples } from './sample';

const PRIVACY = 'https://www.example.it/privacy';

export const profilo: Samples = {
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
      phoneNumber: '+39 333 1000108',
      smsText: 'Il codice è {otp}',
      validationType: 'OtpLogIn',
      logIn: { username: 'dario.costa', password: 'Benvenuto1' },
    },
  },
};
