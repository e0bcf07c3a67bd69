import { randomUUID } from 'node:crypto';
import { PaymentType } from '../../vesk-front/src/lib/fatturazione/models/payment-type.ts';
import { SERVER, backToApp, page } from '../back-to-app.ts';
import { daysFromToday } from '../dates.ts';
import { type Feature, Refusal, envelope } from '../feature.ts';
import { type World, perWorld } from '../world.ts';
import { type Fattura, carte, fatture, ownInvoices, settle } from './invoices.ts';

export const GATEWAY = `${SERVER}/gateway`;

const gateway = perWorld('gateway', () => ({
  /** While the gateway is busy, it accepts payments but doesn't book them. */
  isBusy: false,
  /** True if another payment of each bill is under way. */
  hasPayment: false,
}));

interface Checkout {
  world: World;
  invoice: Fattura;
  paymentType: PaymentType;
  SuccessUrl: string;
  FailureUrl: string;
}

/** Query parameters that the gateway adds to the address when it sends the customer back. */
const RECEIPT = { mail: 'cassa@example.it', orario: '12:30', messaggio: 'Message OK' };

const SAMPLE_END = `${GATEWAY}/sample/end`;
/** The return addresses of gateways in the samples of dialogs. */
export const SAMPLE_RETURN = { SuccessUrl: SAMPLE_END, FailureUrl: SAMPLE_END };

/** Payments that were started, by transaction code. */
const checkouts = new Map<string, Checkout>();

/** Starts the payment that the sample of `zel-payment-modal` shows, and returns its transaction code. */
function startSample(world: World): string {
  const codTrans = randomUUID();
  // A copy, so that the real invoice stays unpaid for the other samples.
  const invoice = { ...fatture(world).all.find(({ pagamentoOnlineAbilitato }) => pagamentoOnlineAbilitato)! };
  checkouts.set(codTrans, { world, invoice, paymentType: PaymentType.OneOff, ...SAMPLE_RETURN });
  return codTrans;
}

function checkoutOf(codTrans: string | null): Checkout {
  const checkout = checkouts.get(codTrans ?? '');
  if (!checkout) {
    throw new Refusal({}, 404);
  }
  return checkout;
}

/** At the gateway, overdue bills need a form, other gas bills a session id, and the rest only an address. */
function redirect({ codUtility, dataScadenza }: Fattura, codTrans: string) {
  if (dataScadenza < daysFromToday(0)) {
    const postData = { codTrans, scadenza: dataScadenza, causale: 'Bolletta luce & gas', submit: 'Paga' };
    return { checkoutUrl: GATEWAY, postData };
  }
  return codUtility === 'G'
    ? { postData: { sessionId: codTrans } }
    : { checkoutUrl: `${GATEWAY}?codTrans=${codTrans}` };
}

function book(checkout: Checkout): void {
  const { world, invoice, paymentType } = checkout;
  if (gateway(world).isBusy) {
    setTimeout(book, 500, checkout).unref();
    return;
  }
  settle(invoice, daysFromToday(0), 'Carta di credito');
  if ([PaymentType.FirstPayment, PaymentType.CardRenewal].includes(paymentType)) {
    carte(world)[invoice.idanagrafica] = {
      cardToken: randomUUID(),
      creditCard: '**** 5454',
      cardStatusMask: 0,
      dataInserimento: daysFromToday(0),
    };
  }
}

const escaped = (text: string) => text.replace(/[&<"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

const gatewayPage = (codTrans: string | null) => {
  const { numeroFattura, totaleApagare } = checkoutOf(codTrans).invoice;
  const amount = totaleApagare.toLocaleString('it', {
    style: 'currency',
    currency: 'EUR',
    useGrouping: true,
  });
  return page(
    'Cassa Serena',
    `<h1>Fattura ${numeroFattura}: ${amount}</h1>
    <form action="${GATEWAY}/end">
      <input type="hidden" name="codTrans" value="${codTrans}">
      <button name="esito" value="OK">Paga</button>
      <button name="esito" value="KO">Carta rifiutata</button>
      <button>Torna indietro</button>
    </form>`,
  );
};

export const feature: Feature = {
  routes: {
    'POST api/payment/invoice-checkout': (call) => {
      const { InvoiceId, paymentType, SuccessUrl, FailureUrl } = call.body;
      const invoice = ownInvoices(call).find(({ idfattura }) => idfattura === InvoiceId);
      if (!invoice) {
        throw new Refusal({}, 404);
      }
      if (invoice.codiceStatoPagamento === 1) {
        throw new Refusal({ isPaid: true });
      }
      if (gateway(call.world).hasPayment) {
        // A reply without a gateway says that a payment is under way.
        return envelope({});
      }
      const codTrans = randomUUID();
      checkouts.set(codTrans, { world: call.world, invoice, paymentType, SuccessUrl, FailureUrl });
      return envelope(redirect(invoice, codTrans));
    },

    'POST api/payment/creditcard-disable': (call) => {
      const { cardToken } = call.body;
      const cards = carte(call.world);
      const { idAnagrafica } =
        call.person.anagrafiche.find((own) => cards[own.idAnagrafica]?.cardToken === cardToken) ?? {};
      if (!idAnagrafica) {
        throw new Refusal({}, 404);
      }
      cards[idAnagrafica] = null;
      return envelope({});
    },

    'POST api/payment/checkout-client-result': ({ body, person }) => {
      void person;
      checkoutOf(body.TransactionCode);
      return envelope({});
    },

    'GET api/payment/stripe-public-key': ({ person }) => ({ publicKey: `pk_${person.idContatto}` }),

    /** Opens a gateway that accepts only POST: the page posts the fields of its own address. */
    'GET get-to-post-redirect.html': ({ query }) => {
      const { actionUrl = GATEWAY, pk, sessionId, ...fields } = Object.fromEntries(query);
      const posted = Object.entries(pk ? { codTrans: sessionId } : fields).map(
        ([name, value]) => `<input type="hidden" name="${escaped(name)}" value="${escaped(value)}">`,
      );
      return page(
        'Cassa Serena',
        `<form method="post" action="${escaped(actionUrl)}">${posted.join('')}</form>
        <script>HTMLFormElement.prototype.submit.call(document.forms[0])</script>`,
      );
    },

    /** Runs in a frame of the app and sends the app the outcome of the payment. */
    'GET message-to-parent.html': ({ query }) => {
      const outcome = ['codTrans', 'esitoPagamento', 'esito'].map((name) => [name, query.get(name)]);
      const message = JSON.stringify(Object.fromEntries(outcome)).replaceAll('<', '\\u003c');
      return page('Cassa Serena', `<script>parent.postMessage(${message}, '*')</script>`);
    },

    'GET gateway': ({ query }) => gatewayPage(query.get('codTrans')),
    'GET gateway/sample': ({ world }) => gatewayPage(startSample(world)),
    'GET gateway/sample/end': () =>
      page(
        'Cassa Serena',
        `<h1>Era una prova</h1>
        <p>Nulla è stato pagato o registrato. Ora puoi chiudere questa finestra.</p>`,
      ),
    /** Real gateways refuse changed fields too. */
    'POST gateway': ({ body }) => {
      const fields = new URLSearchParams(body);
      const codTrans = fields.get('codTrans');
      const scadenza = fields.get('scadenza');
      if (scadenza && scadenza !== checkoutOf(codTrans).invoice.dataScadenza) {
        throw new Refusal({ scadenza });
      }
      return gatewayPage(codTrans);
    },

    'GET gateway/end': ({ query }) => {
      const [codTrans, esito] = [query.get('codTrans') ?? '', query.get('esito')];
      const { SuccessUrl, FailureUrl } = checkoutOf(codTrans);
      if (!esito) {
        return backToApp(FailureUrl, { codTrans, ...RECEIPT });
      }
      if (esito === 'OK') {
        book(checkoutOf(codTrans));
      }
      return backToApp(SuccessUrl, { esito, codTrans, ...RECEIPT });
    },
  },
};
