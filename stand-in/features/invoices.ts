import { monthsFromNow } from '../dates.ts';
import { type Call, type Feature, Refusal } from '../feature.ts';
import { redeemFileToken } from '../file-tokens.ts';
import { sortedPage } from '../lists.ts';
import { ownedBy } from '../people.ts';
import { pdfFile } from '../pdf.ts';
import { used } from '../usage.ts';
import { perWorld } from '../world.ts';
import { type Contratto, type TipoPagamento, contratti, ownerOf } from './supplies.ts';

const STATES = ['Non pagata', 'Pagata'] as const;

export interface Fattura {
  idfattura: number;
  idanagrafica: number;
  idsede: number;
  numeroFattura: string;
  numeroDoc: string;
  tipoDoc: string;
  codUtility: 'E' | 'G';
  podPdr: string;
  codiceStatoPagamento: 0 | 1;
  statoPagamento: (typeof STATES)[number];
  pagamentoOnlineAbilitato: boolean;
  dataEmissione: string;
  dataScadenza: string;
  dataPagamento: string | null;
  compDal: string;
  compAl: string;
  importo: number;
  saldo: number;
  totaleApagare: number;
  modalitaPagamento: TipoPagamento;
  hasPdftestata: boolean;
  hasPdfdettaglio: boolean;
}

/** The price of a kWh or Smc with taxes, and the fixed part of each bill, in euros. */
const PRICES = { EE: [0.287, 21.64], GAS: [1.117, 18.47] };

/**
 * A bill for two months, sent in the month after them: `issue` is that month, counted from the current one. The newest
 * bill is due soon. Some supplies have an overdue one, too. Older ones are paid.
 */
function toInvoice(line: Contratto, position: number, issue: number): Fattura {
  const { idanagrafica, idsede, codUtility, codicePunto, tipoPagamento } = line;
  const dataEmissione = monthsFromNow(issue);
  const [compDal, compAl] = [monthsFromNow(issue - 2), monthsFromNow(issue, 0)];
  const energy = used(codUtility, idsede, compDal) + used(codUtility, idsede, compAl);
  const [price, fixed] = PRICES[codUtility];
  const importo = Math.round(100 * (price * energy + fixed)) / 100;
  const idfattura = 48001 + position + 500 * issue;
  const numeroFattura = `${dataEmissione.slice(0, 4)}/00${idfattura}`;
  const invoice: Fattura = {
    idfattura,
    idanagrafica,
    idsede,
    numeroFattura,
    numeroDoc: numeroFattura,
    tipoDoc: 'Fattura',
    codUtility: codUtility === 'EE' ? 'E' : 'G',
    podPdr: codicePunto,
    codiceStatoPagamento: 0,
    statoPagamento: STATES[0],
    pagamentoOnlineAbilitato: true,
    dataEmissione,
    dataScadenza: monthsFromNow(issue, 31),
    dataPagamento: null,
    compDal,
    compAl,
    importo,
    saldo: importo,
    totaleApagare: importo,
    modalitaPagamento: tipoPagamento,
    hasPdftestata: true,
    hasPdfdettaglio: true,
  };
  if (issue < -2 || (issue === -2 && position % 9)) {
    settle(invoice, monthsFromNow(issue, 27), tipoPagamento);
  }
  return invoice;
}

/** Books a payment. */
export function settle(invoice: Fattura, dataPagamento: string, modalitaPagamento: TipoPagamento): void {
  Object.assign(invoice, {
    codiceStatoPagamento: 1,
    statoPagamento: STATES[1],
    pagamentoOnlineAbilitato: false,
    saldo: 0,
    totaleApagare: 0,
    dataPagamento,
    modalitaPagamento,
  });
}

/** Eight bills for each supply. */
export const fatture = perWorld('fatture', (world) => ({
  all: contratti(world)
    .all.filter(({ idmacroStato }) => idmacroStato === 2)
    .flatMap((line, position) => Array.from({ length: 8 }, (_, ago) => toInvoice(line, position, -2 * ago))),
}));

interface Carta {
  cardToken: string;
  creditCard: string;
  cardStatusMask: number;
  dataInserimento: string;
}

/** Stored cards by customer record. Flags of `cardStatusMask`: 1 disabled, 2 expired, 4 not ready yet. */
export const carte = perWorld('carte', (): Record<number, Carta | null> => ({
  1001: {
    cardToken: 'card-1001',
    creditCard: '**** 4242',
    cardStatusMask: 0,
    dataInserimento: '2025-03-04T00:00:00',
  },
  1002: {
    cardToken: 'card-1002',
    creditCard: '**** 1881',
    cardStatusMask: 2,
    dataInserimento: '2021-05-11T00:00:00',
  },
}));

interface FattureArgs {
  idanagrafica?: string[];
  idfattura?: number;
  statoPagamento?: string[];
  idSedi?: number[];
  compDal?: string;
  compAl?: string;
  dataEmissioneDal?: string;
  dataEmissioneAl?: string;
  first?: number;
  offset?: number;
  sort?: string;
}

export function ownInvoices({ world, person }: Call): Fattura[] {
  return fatture(world).all.filter(ownedBy(person));
}

export const feature: Feature = {
  types: `
    type Fattura {
      idfattura: Int!
      statoPagamento: String
      codiceStatoPagamento: Int
      pagamentoOnlineAbilitato: Boolean
      cardToken: String
      creditCard: String
      cardStatusMask: Int
      idanagrafica: Int
      idanagraficaNavigation: AnagraficaNavigation
      numeroFattura: String
      numeroDoc: String
      tipoDoc: String
      codUtility: String
      podPdr: String
      dataEmissione: String
      dataScadenza: String
      dataPagamento: String
      compDal: String
      compAl: String
      importo: Float
      saldo: Float
      totaleApagare: Float
      modalitaPagamento: String
      hasPdftestata: Boolean
      hasPdfdettaglio: Boolean
      hasMovimentiVisibili: Boolean
      rate: Int
    }
    extend type Query {
      fatture(
        idanagrafica: [String]
        idfattura: Int
        bitMask: String
        statoPagamento: [String]
        idSedi: [Int]
        idCausaliMovimenti: [Int]
        compDal: String
        compAl: String
        dataEmissioneDal: String
        dataEmissioneAl: String
        first: Int
        offset: Int
        sort: String
      ): [Fattura]
    }
  `,
  routes: {
    'GET api/fattura/pdf': ({ query }) => {
      const { call, operationData } = redeemFileToken(query.get('permissionToken'), 'downloadfattura');
      const invoice = ownInvoices(call).find(({ idfattura }) => String(idfattura) === operationData);
      if (!invoice) {
        throw new Refusal({}, 404);
      }
      const title = query.get('dettaglio') === 'true' ? 'Dettaglio' : 'Fattura';
      const name = `${title} ${invoice.numeroFattura.replace('/', '-')}.pdf`;
      return pdfFile(name, [
        `${title} ${invoice.numeroFattura}`,
        `Codice cliente: ${invoice.idanagrafica}`,
        `Importo: ${invoice.importo.toFixed(2).replace('.', ',')} euro`,
      ]);
    },
  },
  queries: {
    fatture: ({ idanagrafica, idfattura, statoPagamento, idSedi, ...args }: FattureArgs, call) => {
      /** Compares dates as texts. */
      const within = (day: string | null, from = '', to = '9') =>
        (day ?? '') >= from && (day ?? '').slice(0, 10) <= to;
      const found = ownInvoices(call)
        .filter((invoice) => !idanagrafica || idanagrafica.includes(String(invoice.idanagrafica)))
        .filter((invoice) => idfattura === undefined || idfattura === invoice.idfattura)
        .filter((invoice) => !statoPagamento || statoPagamento.includes(invoice.statoPagamento))
        .filter((invoice) => !idSedi || idSedi.includes(invoice.idsede))
        .filter((invoice) => within(invoice.dataEmissione, args.dataEmissioneDal, args.dataEmissioneAl))
        .filter(
          (invoice) => within(invoice.compDal, args.compDal) && within(invoice.compAl, '', args.compAl),
        );
      return sortedPage(found, args).map((invoice) => ({
        ...invoice,
        hasMovimentiVisibili: invoice.codiceStatoPagamento > 0,
        ...carte(call.world)[invoice.idanagrafica],
        idanagraficaNavigation: ownerOf(invoice.idanagrafica, call),
      }));
    },
  },
};
