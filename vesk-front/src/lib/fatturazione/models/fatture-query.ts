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

/** Filters and properties of a query for invoices. A missing filter has no effect. */
export interface FattureQuery extends ListPart {
  /** Customer records. Without any the result is empty. */
  idAnagrafiche?: (number | string)[] | null;
  /** Paths such as "idanagraficaNavigation.ragSoc". "competenza" and "rateizzazione" are computed in the app. */
  properties?: string[];
  stickerBitmask?: StickersSelection | null;
  statiPagamento?: string[] | null;
  causaliMovimento?: number[] | null;
  idSedi?: number[] | null;
  dataCompetenzaDal?: Date | null;
  dataCompetenzaAl?: Date | null;
  dataEmissioneDal?: Date | null;
  dataEmissioneAl?: Date | null;
  /** True ignores cached answers. */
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

/** Properties that the app computes, with the server's fields that they need. */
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

/** Adds the computed properties. It changes the rows in place, because there may be thousands. */
export function completeRows(rows: Fattura[], fields: string[]): Fattura[] {
  const hasFields = (...names: string[]) => names.every((name) => fields.includes(name));
  const [hasPeriod, hasRate, hasOwner] = [
    hasFields('compDal', 'compAl'),
    hasFields('rate'),
    hasFields(RAG_SOC),
  ];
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
