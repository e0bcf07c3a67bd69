import { dateTimeText, daysFromToday, monthsFromNow } from '../dates.ts';
import { type Call, type Feature, Refusal } from '../feature.ts';
import { redeemFileToken } from '../file-tokens.ts';
import { sortedPage } from '../lists.ts';
import { ownedBy } from '../people.ts';
import { pdfFile } from '../pdf.ts';
import { perWorld } from '../world.ts';
import { type Contratto, contratti, ownerOf } from './supplies.ts';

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
  modalitaPagamento: string;
  hasPdftestata: boolean;
  hasPdfdettaglio: boolean;
}

/** Amounts of a supply's bills, the newest first. Older bills repeat them. */
const AMOUNTS = {
  EE: [184.32, 1234.56, 167.9, 207.73, 143.2, 98.4, 121.07, 155.6],
  GAS: [96.05, 212.48, 38.11, 24.9, 61.33, 188.7, 240.15, 133.02],
};

const DAYS_BETWEEN_BILLS = 61;
const DAYS_TO_PAY = 30;

/**
 * A bill for two months. The newest one (`ago` 0) is due soon. The one before is overdue. Older ones are paid.
 */
function toInvoice(line: Contratto, ago: number, idfattura: number): Fattura {
  const { idanagrafica, idsede, codUtility, codicePunto, tipoPagamento } = line;
  const emitted = -8 - ago * DAYS_BETWEEN_BILLS;
  const dataEmissione = daysFromToday(emitted);
  const compAl = new Date(monthsFromNow(-1 - 2 * ago));
  compAl.setDate(0);
  const importo = AMOUNTS[codUtility][ago % AMOUNTS[codUtility].length];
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
    dataScadenza: daysFromToday(emitted + DAYS_TO_PAY),
    dataPagamento: null,
    compDal: monthsFromNow(-3 - 2 * ago),
    compAl: dateTimeText(compAl),
    importo,
    saldo: importo,
    totaleApagare: importo,
    modalitaPagamento: tipoPagamento,
    hasPdftestata: true,
    hasPdfdettaglio: true,
  };
  if (ago > 1) {
    settle(invoice, daysFromToday(emitted + DAYS_TO_PAY - 4));
  }
  return invoice;
}

/** Books a payment. */
export function settle(invoice: Fattura, dataPagamento: string): void {
  Object.assign(invoice, {
    codiceStatoPagamento: 1,
    statoPagamento: STATES[1],
    pagamentoOnlineAbilitato: false,
    saldo: 0,
    totaleApagare: 0,
    dataPagamento,
  });
}

const ADMINISTRATOR = 1003;
const ADMINISTRATOR_INVOICES = 150;
const INVOICES_EACH = 8;

export const fatture = perWorld('fatture', (world) => {
  const active = contratti(world).all.filter(({ idmacroStato }) => idmacroStato === 2);
  const [many, few] = [true, false].map((isMany) =>
    active.filter(({ idanagrafica }) => (idanagrafica === ADMINISTRATOR) === isMany),
  );
  const bills = [
    ...few.flatMap((line) => Array.from({ length: INVOICES_EACH }, (_, ago) => ({ line, ago }))),
    ...many.slice(0, ADMINISTRATOR_INVOICES).map((line, index) => ({ line, ago: index % INVOICES_EACH })),
  ];
  return { all: bills.map(({ line, ago }, index) => toInvoice(line, ago, 48001 + index)) };
});

/** Stored cards by customer record. Flags of `cardStatusMask`: 1 disabled, 2 expired, 4 not ready yet. */
export const carte = perWorld(
  'carte',
  (): Record<number, { cardToken: string; creditCard: string; cardStatusMask: number } | null> => ({
    1001: { cardToken: 'card-1001', creditCard: '**** 4242', cardStatusMask: 0 },
    1002: { cardToken: 'card-1002', creditCard: '**** 1881', cardStatusMask: 2 },
  }),
);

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
      return pdfFile(name, [`${title} ${invoice.numeroFattura}`, `Importo: ${invoice.importo} euro`]);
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
