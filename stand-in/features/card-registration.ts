import { randomUUID } from 'node:crypto';
import { backToApp, page } from '../back-to-app.ts';
import { type Feature, Refusal, envelope } from '../feature.ts';
import { GATEWAY, SAMPLE_RETURN } from './payments.ts';

interface Registration {
  SuccessUrl: string;
  FailureUrl: string;
}

/** Registrations that were started, by transaction code. */
const registrations = new Map<string, Registration>();

function registrationWith(codTrans: string | null): Registration {
  const registration = registrations.get(codTrans ?? '');
  if (!registration) {
    throw new Refusal({}, 404);
  }
  return registration;
}

const cardPage = (codTrans: string) =>
  page(
    'Cassa Serena',
    `<h1>Registra la tua carta</h1>
    <form action="${GATEWAY}/card/end">
      <input type="hidden" name="codTrans" value="${codTrans}">
      <button name="esito" value="OK">Registra</button>
      <button name="esito" value="KO">Carta rifiutata</button>
    </form>`,
  );

/** Registers a card for recurring payments. New customers do it before they have an account. */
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
      const codTrans = new URLSearchParams(body).get('codTrans') ?? '';
      registrationWith(codTrans);
      return cardPage(codTrans);
    },

    /** The sample of `zel-register-credit-card-modal`. */
    'GET gateway/card/sample': () => {
      const codTrans = randomUUID();
      registrations.set(codTrans, SAMPLE_RETURN);
      return cardPage(codTrans);
    },

    'GET gateway/card/end': ({ query }) => {
      const [codTrans, esito] = [query.get('codTrans') ?? '', query.get('esito') ?? 'KO'];
      const { SuccessUrl, FailureUrl } = registrationWith(codTrans);
      return backToApp(esito === 'OK' ? SuccessUrl : FailureUrl, { codTrans, esito });
    },
  },
};
