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
};
