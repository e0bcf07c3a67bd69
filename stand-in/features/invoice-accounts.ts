import { randomUUID } from 'node:crypto';
import { type Call, type Feature, Refusal, envelope } from '../feature.ts';
import { issueFileToken, redeemFileToken } from '../file-tokens.ts';
import { sortedPage } from '../lists.ts';
import { zipFile } from '../zip.ts';
import { type Fattura, carte, ownInvoices } from './invoices.ts';
import type { TipoPagamento } from './supplies.ts';

/** The kinds of movements, by way of paying. */
const CAUSALI: Record<TipoPagamento, { iDCausale: number; causale: string }> = {
  'Bollettino postale': { iDCausale: 3, causale: 'Incasso bollettino' },
  'Addebito diretto SEPA': { iDCausale: 4, causale: 'Incasso addebito diretto' },
  'Carta di credito': { iDCausale: 5, causale: 'Incasso carta di credito' },
};

interface MovimentiArgs {
  idFattura?: number[];
  idCausale?: number[];
  idMovimento?: number;
  sort?: string;
  first?: number;
  offset?: number;
}

/** The payment of an invoice. */
const toMovement = ({ idfattura, importo, dataPagamento, modalitaPagamento, numeroDoc }: Fattura) => ({
  iDFattura: idfattura,
  iDMovimento: idfattura * 10,
  ...CAUSALI[modalitaPagamento],
  importo,
  dataIncasso: dataPagamento,
  dataContabile: dataPagamento,
  metodoPagamento: modalitaPagamento,
  numeroDoc,
});

const sumOf = (rows: Fattura[], raggruppamento: string) => {
  const total = (part: (row: Fattura) => number) =>
    Math.round(rows.reduce((sum, row) => sum + part(row), 0) * 100) / 100;
  return {
    raggruppamento,
    totaleFatturato: total(({ importo }) => importo),
    totalePagato: total(({ importo, saldo }) => importo - (saldo ?? 0)),
    totaleDaPagare: total(({ saldo }) => saldo ?? 0),
  };
};

const cardsOf = ({ world, person }: Call) =>
  person.anagrafiche.flatMap(({ idAnagrafica, ragSoc }) => {
    const card = carte(world)[idAnagrafica];
    return card
      ? [
          {
            id: idAnagrafica,
            token: card.cardToken,
            dataInserimento: card.dataInserimento,
            holder: ragSoc,
            pAN: `411111111111${card.creditCard.slice(-4)}`,
            expiryMonth: 9,
            expiryYear: new Date().getFullYear() + (card.cardStatusMask & 2 ? -1 : 1),
            cardType: 'Visa',
            disabled: Boolean(card.cardStatusMask & 1),
            iDAnagrafica: idAnagrafica,
            anagraficaRagSoc: ragSoc,
            statoAllineamento: 'Attiva',
          },
        ]
      : [];
  });

export const feature: Feature = {
  types: `
    type Movimento {
      iDFattura: Int!
      iDMovimento: Int!
      iDCausale: Int
      causale: String
      iBAN: String
      importo: Float
      descrizione: String
      dataIncasso: String
      dataDecorrenza: String
      dataContabile: String
      iDMetodoPag: Int
      metodoPagamento: String
      numeroDoc: String
      numDocsuFatt: String
    }
    type Creditcard {
      id: ID!
      token: String
      dataInserimento: String
      holder: String
      pAN: String
      expiryMonth: Int
      expiryYear: Int
      cardType: String
      eligibleForRecurringPayment: Boolean
      friendlyName: String
      hidden: Boolean
      disabled: Boolean
      iDFornitore: Int
      nomeFornitore: String
      providerCode: String
      providerDescription: String
      iDAnagrafica: Int
      anagraficaRagSoc: String
      iDStatoAllineamento: Int
      statoAllineamento: String
    }
    extend type Query {
      movimenti(idMovimento: Int, idFattura: [Int], idCausale: [Int], first: Int, offset: Int, sort: String): [Movimento]
      creditcard(idAnagrafica: String, id: String): [Creditcard]
    }
  `,
  queries: {
    movimenti: ({ idFattura, idCausale, ...list }: MovimentiArgs, call) => {
      const rows = ownInvoices(call)
        .filter(({ idfattura, dataPagamento }) => dataPagamento && idFattura?.includes(idfattura))
        .map(toMovement)
        .filter(({ iDCausale }) => !idCausale || idCausale.includes(iDCausale));
      return sortedPage(rows, list);
    },
    creditcard: ({ idAnagrafica, id }: { idAnagrafica?: string; id?: string }, call) =>
      cardsOf(call).filter((card) => String(card.id) === (id ?? idAnagrafica)),
  },
  routes: {
    'GET api/fattura/:id/totali': (call) => {
      const own = ownInvoices(call).filter(({ idanagrafica }) => String(idanagrafica) === call.params.id);
      if (call.query.get('tipoRaggruppamento') !== '3') {
        return envelope([sumOf(own, 'Zanfor')]);
      }
      return envelope(
        ['E', 'G'].map((service) =>
          sumOf(
            own.filter(({ codUtility }) => codUtility === service),
            service,
          ),
        ),
      );
    },
    'POST api/authorization/auth-operation-token': (call) => {
      void call.person;
      return issueFileToken({ call, ...call.body });
    },
    'GET api/fattura/pdf-bulk': ({ query }) => {
      const { operationData } = redeemFileToken(query.get('token'), 'downloadfattura');
      return zipFile(`Fatture (${operationData.split(',').length})`);
    },
    'POST api/fattura/pdf-bulk-async': (call) => {
      if (!Array.isArray(call.body) || !call.body.length) {
        throw new Refusal();
      }
      return envelope({ id: randomUUID(), person: call.person.idContatto });
    },
  },
};
