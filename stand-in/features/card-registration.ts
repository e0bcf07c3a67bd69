import { randomUUID } from 'node:crypto';
import { backToApp, page } from '../back-to-app.ts';
import { type Feature, Refusal, envelope } from '../feature.ts';
import { GATEWAY } from './payments.ts';

interface Registration {
  SuccessUrl: string;
  FailureUrl: string;
}

/** What the payment gateway holds, by transaction code. */
const registrations = new Map<string, Registration>();

function registrationWith(codTrans: string | null): Registration {
  const registration = registrations.get(codTrans ?? '');
  if (!registration) {
    throw new Refusal({}, 404);
  }
  return registration;
}

/** A card for payments to come. Nobody has to be signed in: the contract may not be signed yet. */
export const feature: Feature = {
  routes: {
    'POST api/payment/register-credit-card': ({ body }) => {
      const codTrans = randomUUID();
      registrations.set(codTrans, body);
      return envelope({
        creditCardRegistrationUrl: `${GATEWAY}/card`,
        postData: { codTrans, causale: 'Pagamento ricorrente' },
      });
    },

    'POST gateway/card': ({ body }) => {
      const codTrans = new URLSearchParams(body).get('codTrans');
      registrationWith(codTrans);
      return page(
        'Cassa Serena',
        `<h1>Registra la tua carta</h1>
        <form action="${GATEWAY}/card/end">
          <input type="hidden" name="codTrans" value="${codTrans}">
          <button name="esito" value="OK">Registra</button>
          <button name="esito" value="KO">Carta rifiutata</button>
        </form>`,
      );
    },

    'GET gateway/card/end': ({ query }) => {
      const [codTrans, esito] = [query.get('codTrans') ?? '', query.get('esito') ?? 'KO'];
      const { SuccessUrl, FailureUrl } = registrationWith(codTrans);
      return backToApp(esito === 'OK' ? SuccessUrl : FailureUrl, { codTrans, esito });
    },
  },
};
