import { Samples } from './sample';

export const profilo: Samples = {
  'zel-validazione-otp': {
    data: {
      phoneNumber: '+39 333 1000108',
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
