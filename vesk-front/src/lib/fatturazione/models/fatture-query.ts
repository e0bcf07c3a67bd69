import { toDateTimeString } from '@vesk-common/text/server-dates';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import {
  ListPart,
  createStickersQueryParam,
  graphqlutils_prepareArg,
  graphqlutils_prepareArgArray,
  graphqlutils_prepareListPart,
  wholeNumber,
} from '@vesk-common/graphql/graph-ql-utils';
import { billingPeriod } from './billing-period';
import { Fattura } from './fattura';

/** Which invoices to ask for, and what of each. A filter that is left out lets every invoice through. */
export interface FattureQuery extends ListPart {
  /** Customer records; without one there is nothing to ask. */
  idAnagrafiche?: (number | string)[] | null;
  /** Paths such as "idanagraficaNavigation.ragSoc"; also "competenza" and "rateizzazione". */
  properties?: string[];
  stickerBitmask?: StickersSelection | null;
  statiPagamento?: string[] | null;
  causaliMovimento?: number[] | null;
  idSedi?: number[] | null;
  dataCompetenzaDal?: Date | null;
  dataCompetenzaAl?: Date | null;
  dataEmissioneDal?: Date | null;
  dataEmissioneAl?: Date | null;
  /** Ask the server even when the same query was answered before. */
  forceReload?: boolean;
}

const DEFAULT_PROPERTIES = [
  'idfattura',
  'statoPagamento',
  'pagamentoOnlineAbilitato',
  'cardToken',
  'creditCard',
  'cardStatusMask',
];

/** What the server can't be asked for, and what it is made of. */
const DERIVED: Record<string, string[]> = { competenza: ['compDal', 'compAl'], rateizzazione: ['rate'] };

const RAG_SOC = 'idanagraficaNavigation.ragSoc';
export function selectedFields(properties: string[]): string[] {
  return [
    ...DEFAULT_PROPERTIES,
    ...properties.filter((property) => !(property in DERIVED)),
    ...Object.keys(DERIVED).flatMap((property) => (properties.includes(property) ? DERIVED[property] : [])),
  ];
}

export function prepareArgs(query: FattureQuery): string {
  const { stickerBitmask } = query;
  const date = (name: string, value?: Date | null) =>
    value && graphqlutils_prepareArg(name, toDateTimeString(value, true));
  return [
    graphqlutils_prepareArgArray('idanagrafica', (query.idAnagrafiche ?? []).map(String)),
    stickerBitmask && graphqlutils_prepareArg('bitMask', createStickersQueryParam(stickerBitmask)),
    graphqlutils_prepareArgArray('statoPagamento', query.statiPagamento ?? []),
    graphqlutils_prepareArgArray('idCausaliMovimenti', (query.causaliMovimento ?? []).map(wholeNumber)),
    ...graphqlutils_prepareListPart(query, 'idfattura'),
    graphqlutils_prepareArgArray('idSedi', (query.idSedi ?? []).map(wholeNumber)),
    date('compDal', query.dataCompetenzaDal),
    date('compAl', query.dataCompetenzaAl),
    date('dataEmissioneDal', query.dataEmissioneDal),
    date('dataEmissioneAl', query.dataEmissioneAl),
  ]
    .filter(Boolean)
    .join(',');
}

/** Adds what screens show besides. There may be thousands of rows: none is copied. */
export function completeRows(rows: Fattura[], fields: string[]): Fattura[] {
  const asked = (...names: string[]) => names.every((name) => fields.includes(name));
  const [hasPeriod, hasRate, hasOwner] = [asked('compDal', 'compAl'), asked('rate'), asked(RAG_SOC)];
  for (const row of rows) {
    if (hasPeriod) {
      row.competenza = billingPeriod(row.compDal, row.compAl);
    }
    if (hasRate) {
      row.rateizzazione = row.rate === 1 ? 'Sì' : 'No';
    }
    if (hasOwner) {
      row[RAG_SOC] = row.idanagraficaNavigation?.ragSoc ?? null;
    }
  }
  return rows;
}
