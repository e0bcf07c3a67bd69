import { randomUUID } from 'node:crypto';
import { dateTimeText } from '../dates.ts';
import { type Call, type Feature, FileReply, Refusal, envelope } from '../feature.ts';
import { byBand, used } from '../usage.ts';
import { type Sede, sedi } from './sites.ts';

const SOURCES = [
  { idConfig: 1, descrizione: 'Distributore' },
  { idConfig: 2, descrizione: 'Misuratore di sede' },
];
const KINDS = ['misurehh', 'misureq', 'cosphi', 'fasce', 'sbilancio'];

const BAND_TYPES = [
  { idTipoFascia: 1, descrizione: 'Tre fasce', serie: ['Totale', 'F1', 'F2', 'F3'] },
  { idTipoFascia: 2, descrizione: 'Monoraria', serie: ['Totale', 'F0'] },
];

const HOURS = 25;
const DAY = 86_400_000;

/** Tokens for the download of spreadsheets. */
const spreadsheets = new Set<string>();

export const podOf = ({ schedaTecnicaEeToday }: Sede) => schedaTecnicaEeToday?.pod ?? '';

/** The sites with these ids. Refuses the call when one isn't the customer's own. */
export function ownSites({ world, person }: Call, ids: number[]): Sede[] {
  const own = person.anagrafiche.map(({ idAnagrafica }) => idAnagrafica);
  const found = sedi(world).all.filter(
    ({ idsede, idanagrafica }) => ids.includes(idsede) && own.includes(idanagrafica),
  );
  if (!found.length || found.length !== ids.length) {
    throw new Refusal();
  }
  return found;
}

function sitesOf(call: Call, key: string): Sede[] {
  if (!call.query.get('idConfig')) {
    throw new Refusal();
  }
  return ownSites(call, call.query.getAll(key).map(Number));
}

export function daysBetween(start: unknown, end: unknown, latest = Infinity): Date[] {
  if (![start, end].every((text) => /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d$/.test(String(text)))) {
    throw new Refusal();
  }
  const [from, to] = [start, end].map((text) => new Date(String(text)));
  const last = Math.min(to.getTime(), latest);
  const days: Date[] = [];
  for (
    const day = new Date(from.getFullYear(), from.getMonth(), from.getDate());
    day.getTime() <= last;
    day.setDate(day.getDate() + 1)
  ) {
    days.push(new Date(day));
  }
  return days;
}

const daysOf = ({ query }: Call) => daysBetween(query.get('dal'), query.get('al'), Date.now() - DAY);

/** 24, but 23 or 25 on the days when the clocks change. */
const hoursOf = (day: Date) =>
  Math.round(
    (new Date(day.getFullYear(), day.getMonth(), day.getDate() + 1).getTime() - day.getTime()) / 3_600_000,
  );

/** The share of each hour in the consumption of a day, in percent. */
const SHARES = [
  3, 2.4, 2.1, 2, 2, 2.3, 3.4, 5.1, 4.7, 3.7, 3.4, 3.9, 5, 4.7, 3.9, 3.6, 3.7, 4.7, 6.4, 7.9, 7.6, 6.1, 4.7,
  3.7,
];

const rounded = (value: number, digits = 3) => Number(value.toFixed(digits));

/** Energy of a site in one hour. All hours of a month add up to its billed consumption. */
function energy(day: Date, hour: number, { idsede }: Sede): number {
  const days = new Date(day.getFullYear(), day.getMonth() + 1, 0).getDate();
  const average = used('EE', idsede, dateTimeText(day)) / days;
  // Four whole waves leave the total of the month as it is.
  const ofDay = average * (1 + 0.2 * Math.cos((8 * Math.PI * day.getDate()) / days));
  // On some days, the customer gets up later.
  const share = SHARES[(hour + 24 - (day.getDate() % 3)) % 24];
  return rounded((ofDay * share) / 100);
}

/** The customer's forecast for a site in one hour: its energy a week before. */
export const forecast = (day: Date, hour: number, sede: Sede): number =>
  energy(new Date(day.getTime() - 7 * DAY), hour, sede);

export const slots = (day: Date, valueOf: (hour: number) => number) =>
  Array.from({ length: HOURS }, (_, hour) => (hour < Math.min(hoursOf(day), HOURS) ? valueOf(hour) : null));
const sum = (values: (number | null)[]) =>
  rounded(values.reduce<number>((total, value) => total + (value ?? 0), 0));

function hourly(key: string, recordOf: (day: Date, sede: Sede) => object) {
  return (call: Call) =>
    envelope(
      Object.fromEntries(
        sitesOf(call, key).map((sede) => [
          podOf(sede),
          daysOf(call).map((day) => ({ day: dateTimeText(day), ...recordOf(day, sede) })),
        ]),
      ),
    );
}

const curves = hourly('idSedi', (day, sede) => ({ measures: slots(day, (hour) => energy(day, hour, sede)) }));

const cosPhi = hourly('idSede', (day, sede) => {
  const measures = slots(day, (hour) => energy(day, hour, sede));
  const rea = measures.map((value, hour) => value && rounded(value * (0.3 + (hour % 6) * 0.06)));
  const cos = measures.map((value, hour) => value && rounded(value / Math.hypot(value, rea[hour] ?? 0)));
  return { measures, rea, cos };
});

const imbalance = hourly('idSede', (day, sede) => {
  const measures = slots(day, (hour) => energy(day, hour, sede));
  const prev = slots(day, (hour) => forecast(day, hour, sede));
  const off = measures.map((value, hour) => value && rounded(value - (prev[hour] ?? 0)));
  const percent = (value: number, of: number) => rounded((value / of) * 100, 1);
  return {
    measures,
    prev,
    sbilancio: off,
    sbilancioPerc: off.map((value, hour) => value && percent(value, prev[hour] ?? 1)),
    totMeasures: sum(measures),
    totPrev: sum(prev),
    totSbilancio: sum(off),
    totSbilancioPerc: percent(sum(off), sum(prev)),
  };
});

function bands(call: Call) {
  const months = new Map(
    daysOf(call).map((day) => [
      day.getFullYear() * 12 + day.getMonth(),
      new Date(day.getFullYear(), day.getMonth()),
    ]),
  );
  return envelope(
    Object.fromEntries(
      sitesOf(call, 'idSede').map((sede) => [
        podOf(sede),
        [...months.values()].map((month) => {
          const total = used('EE', sede.idsede, dateTimeText(month));
          const isSingle = sede.schedaTecnicaEeToday?.numeroFasce === 1;
          const bands = isSingle ? [total] : byBand(total);
          const reactive = bands.map((value) => Math.round(value * 0.45));
          return {
            month: dateTimeText(month),
            idTipoFascia: isSingle ? 2 : 1,
            att: [total, ...bands],
            rea: [sum(reactive), ...reactive],
            potMax: 2.5 + (month.getMonth() % 5) / 10,
          };
        }),
      ]),
    ),
  );
}

function orderSpreadsheet({ body, person }: Call) {
  void person;
  const { dal, al, idSedi, idAnagrafica, massive } = body;
  if (!dal || !al || !idSedi?.length || !idAnagrafica?.length || typeof massive !== 'boolean') {
    throw new Refusal();
  }
  const access_token = randomUUID();
  spreadsheets.add(access_token);
  return { access_token };
}

function spreadsheet({ query }: Call) {
  if (!spreadsheets.delete(query.get('token') ?? '')) {
    throw new Refusal({ invalidToken: true }, 403);
  }
  return new FileReply('misure.xlsx', 'application/vnd.ms-excel', 'misure');
}

/** Measures of electricity meters by hour and by month. */
export const feature: Feature = {
  routes: {
    'GET api/misure/config/:kind': ({ params, person }) => {
      void person;
      if (!KINDS.includes(params.kind)) {
        throw new Refusal({}, 404);
      }
      return envelope(SOURCES);
    },
    'GET api/misure/tipi-fasce': ({ person }) => {
      void person;
      return envelope(BAND_TYPES);
    },
    'GET api/misure/curve/HH': curves,
    'GET api/misure/cosphi': cosPhi,
    'GET api/misure/sbilancio': imbalance,
    'GET api/misure/fasce': bands,
    ...Object.fromEntries(
      ['curve/HH', 'cosphi', 'sbilancio', 'fasce'].flatMap((path) => [
        [`POST api/misure/${path}/excel`, orderSpreadsheet],
        [`GET api/misure/${path}/excel`, spreadsheet],
      ]),
    ),
  },
};
