import { dateTimeText, daysFromToday } from '../dates.ts';
import { type Call, type Feature, FileReply, type Handler, Refusal, envelope } from '../feature.ts';
import { issueFileToken, redeemFileToken } from '../file-tokens.ts';
import { sortedPage } from '../lists.ts';
import { type World, perWorld } from '../world.ts';
import { daysBetween, forecast, ownSites, podOf, slots } from './measures.ts';
import { fileNameIn } from './requests.ts';
import { type Sede, sedi } from './sites.ts';

/** Energy from solar panels in one hour, in kWh: most at noon and in summer. Every third day is cloudy. */
function production(day: Date, hour: number): number {
  const noon = Math.cos((2 * Math.PI * (hour - 13)) / 24);
  const summer = Math.cos((2 * Math.PI * (day.getMonth() - 5.5)) / 12);
  const sun = Math.max(0, 1.5 * noon + 0.8 * summer - 0.2);
  return Math.round(sun * (day.getDate() % 3 ? 100 : 40)) / 100;
}

const KINDS = [
  { path: 'consumo', id: 1, name: 'Consumo', curve: forecast },
  { path: 'produzione', id: 2, name: 'Produzione', curve: production },
];
type Kind = (typeof KINDS)[number];

const STATES = ['In elaborazione', 'Elaborata', 'Scartata'];

const previsioni = perWorld('previsioni', (world) => ({
  all: [1, 8, 15, 22].flatMap((daysAgo, index) =>
    sedi(world)
      .all.filter(podOf)
      .flatMap((sede) =>
        KINDS.filter(({ id }) => id === 1 || sede.isAutoproduttore).map((kind) => ({
          ...upload(kind, sede, `${kind.name} ${podOf(sede)} (${4 - index}).xlsx`, -daysAgo),
          iDPrevisione: sede.idsede * 100 + kind.id * 10 + 4 - index,
          ...state(index === 2 ? 3 : 2),
          caricamentoParziale: index === 1 ? 1 : 0,
        })),
      ),
  ),
}));

const state = (id: number) => ({ iDStatoPrevisione: id, statoPrevisione: STATES[id - 1] });

function upload(kind: Kind, sede: Sede, originalFileName: string, day = 0) {
  return {
    iDPrevisione: 0,
    iDAnagrafica: sede.idanagrafica,
    iDContattoUpload: 0,
    iDTipoPrevisione: kind.id,
    tipoPrevisione: kind.name,
    iDEneOrigineDati: 4,
    eneOrigineDati: 'Cliente',
    ...state(1),
    iDCurva: sede.idsede * 10 + kind.id,
    iDSede: sede.idsede,
    pOD: podOf(sede),
    originalFileName,
    logFileName: originalFileName.replace(/\.\w+$/, '.log'),
    fileName: `${sede.idsede}-${kind.path}.xlsx`,
    filePath: `previsioni/${kind.path}`,
    eMailNotifica: '',
    dataInizioPrevisione: daysFromToday(day + 1),
    dataFinePrevisione: daysFromToday(day + 7),
    caricamentoParziale: 0,
    dATPMO: daysFromToday(day, 9),
  };
}

interface Sender {
  idSede: unknown;
  idContatto: unknown;
  email?: string | null;
}

function store(call: Call, kind: Kind, fileName: string, { idSede, idContatto, email }: Sender) {
  const [sede] = ownSites(call, [Number(idSede)]);
  if (Number(idContatto) !== call.person.idContatto || (kind.id === 2 && !sede.isAutoproduttore)) {
    throw new Refusal();
  }
  const { all } = previsioni(call.world);
  const iDPrevisione = Math.max(...all.map((forecast) => forecast.iDPrevisione)) + 1;
  all.unshift({
    ...upload(kind, sede, fileName),
    iDPrevisione,
    iDContattoUpload: Number(idContatto),
    eMailNotifica: email ?? '',
  });
  return envelope(iDPrevisione);
}

const fieldIn = (body: string, name: string) =>
  new RegExp(`name="${name}"\r\n\r\n([^\r]*)`).exec(body)?.[1] ?? '';

const spreadsheet = (name: string) => new FileReply(name, 'application/vnd.ms-excel', name);

function findForecast(world: World, kind: Kind, id: number) {
  const found = previsioni(world).all.find(
    ({ iDPrevisione, iDTipoPrevisione }) => iDPrevisione === id && iDTipoPrevisione === kind.id,
  );
  if (!found) {
    throw new Refusal({}, 404);
  }
  return found;
}

const routesOf = (kind: Kind): Record<string, Handler> => ({
  'POST template/token': (call) => {
    const { idSede, From, To } = call.body;
    ownSites(call, [idSede]);
    daysBetween(From, To);
    return issueFileToken({ call, operationType: 'forecast-template', operationData: String(idSede) });
  },
  'GET template/:layout': ({ params, query }) => {
    redeemFileToken(query.get('token'), 'forecast-template');
    return spreadsheet(`Previsioni ${kind.path} (${params.layout}).xlsx`);
  },
  'POST save-text': (call) => {
    if (!call.body.forecastMatrix?.length) {
      throw new Refusal();
    }
    return store(call, kind, 'Tabella.xlsx', call.body);
  },
  'POST save-file': (call) => {
    const [idSede, idContatto, email] = ['idSede', 'idContatto', 'email'].map((name) =>
      fieldIn(call.body, name),
    );
    return store(call, kind, fileNameIn(call.body), { idSede, idContatto, email });
  },
  'GET download': ({ query }) => {
    const { call, operationData } = redeemFileToken(query.get('token'), 'forecast-download');
    return spreadsheet(findForecast(call.world, kind, Number(operationData)).originalFileName);
  },
  'GET curve/HH': (call) => {
    const { query } = call;
    const days = daysBetween(query.get('from'), query.get('to'));
    return envelope(
      Object.fromEntries(
        ownSites(call, query.getAll('idSedi').map(Number)).map((sede) => [
          podOf(sede),
          days.map((day) => ({
            day: dateTimeText(day),
            measures: slots(day, (hour) => kind.curve(day, hour, sede)),
          })),
        ]),
      ),
    );
  },
  'POST curve/HH/excel': (call) => {
    const { from, to, idSedi } = call.body;
    ownSites(call, idSedi);
    daysBetween(from, to);
    return issueFileToken({ call, operationType: 'forecast-curve', operationData: idSedi.join() });
  },
  'GET curve/HH/excel': ({ query }) => {
    redeemFileToken(query.get('token'), 'forecast-curve');
    return spreadsheet(`Curve previsioni ${kind.path}.xlsx`);
  },
});

interface PrevisioniArgs {
  idPrevisione?: number;
  idAnagrafica?: string[];
  idContattoUpload?: number[];
  idSedi?: number[];
  idTipoPrevisione?: number[];
  sort?: string;
  first?: number;
  offset?: number;
}

/** Hourly forecasts that customers send of their consumption and production. */
export const feature: Feature = {
  routes: Object.fromEntries(
    KINDS.flatMap((kind) =>
      Object.entries(routesOf(kind)).map(([route, handler]) => [
        route.replace(' ', ` api/previsioni/${kind.path}/`),
        handler,
      ]),
    ),
  ),
  types: `
    type Previsione {
      iDPrevisione: Int!
      iDAnagrafica: Int
      iDContattoUpload: Int
      iDTipoPrevisione: Int
      tipoPrevisione: String
      iDEneOrigineDati: Int
      eneOrigineDati: String
      iDStatoPrevisione: Int
      statoPrevisione: String
      iDCurva: Int
      iDSede: Int
      pOD: String
      originalFileName: String
      logFileName: String
      fileName: String
      filePath: String
      eMailNotifica: String
      dataInizioPrevisione: String
      dataFinePrevisione: String
      caricamentoParziale: Int
      dATPMO: String
    }
    extend type Query {
      previsioni(idPrevisione: Int, idAnagrafica: [String], idContattoUpload: [Int], idSedi: [Int],
        idTipoPrevisione: [Int], sort: String, first: Int, offset: Int): [Previsione]
    }
  `,
  queries: {
    previsioni: (args: PrevisioniArgs, { world, person }) => {
      const own = person.anagrafiche.map(({ idAnagrafica }) => String(idAnagrafica));
      const matches = <T>(list: T[] | undefined, value: T) => !list || list.includes(value);
      return sortedPage(
        previsioni(world).all.filter(
          (forecast) =>
            own.includes(String(forecast.iDAnagrafica)) &&
            matches(args.idAnagrafica, String(forecast.iDAnagrafica)) &&
            matches(args.idContattoUpload, forecast.iDContattoUpload) &&
            matches(args.idSedi, forecast.iDSede) &&
            matches(args.idTipoPrevisione, forecast.iDTipoPrevisione) &&
            (!args.idPrevisione || args.idPrevisione === forecast.iDPrevisione),
        ),
        args,
      );
    },
  },
};
