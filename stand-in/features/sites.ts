import { monthsFromNow } from '../dates.ts';
import { type Call, type Feature, envelope } from '../feature.ts';
import { sortedPage } from '../lists.ts';
import { ownedBy, people } from '../people.ts';
import { type CodUtility, byBand, usedLately } from '../usage.ts';
import { type World, perWorld } from '../world.ts';
import { declarationOf } from './cadastral.ts';
import { type Contratto, contratti, ownerOf } from './supplies.ts';

/** A site of a customer record: a supplied address or an office. */
export interface Sede {
  idsede: number;
  idanagrafica: number;
  codiceSede: string;
  descrizioneSede: string;
  /** Ids joined by ",". `tipiSede` has their texts. */
  idtipiSede: string;
  tipiSede: string;
  isAutoproduttore?: boolean;
  indirizzo: string;
  cap: string;
  localita: string;
  provincia: string;
  nazione: string;
  cellulare?: string;
  telefono?: string;
  email?: string;
  /** `indirizzo` in the parts that forms need. */
  iDDUG?: number;
  toponimo?: string;
  civico?: string;
  schedaTecnicaEeToday: { pod: string; numeroFasce: number; [detail: string]: unknown } | null;
  schedaTecnicaGasToday: object | null;
}

/** Types of streets. The id of the first one is 1. */
export const STREETS = ['VIA', 'VIALE', 'PIAZZA', 'CORSO', 'STRADA'];

const METER_DIGITS = 5;

/** Sites with solar panels on the roof. */
const SOLAR_SITES = [7001, 7004, 7006, 7008];

export const sedi = perWorld('sedi', (world) => {
  const lines = new Map(contratti(world).all.map((line) => [line.idsede, line]));
  const supplied = [...lines.values()].map(toSupplyPoint);
  const offices = Object.values(people(world)).flatMap((person) =>
    person.anagrafiche.flatMap(({ idAnagrafica, tipoPersona }) => {
      const home = supplied.find(({ idanagrafica }) => idanagrafica === idAnagrafica);
      return home ? [toOffice(home, tipoPersona === 'G', person)] : [];
    }),
  );
  return { all: [...supplied, ...offices] };
});

/** Companies have other meters than homes and condominiums. */
const isBusiness = ({ prodotto }: Contratto) => prodotto.includes('Impresa');

function toSupplyPoint(line: Contratto): Sede {
  const { idsede, idanagrafica, descrizioneSede, indirizzo, cap, localita, provincia, codicePunto } = line;
  const electricity = line.codUtility === 'EE';
  return {
    idsede,
    idanagrafica,
    codiceSede: `S${idsede}`,
    descrizioneSede,
    idtipiSede: electricity ? '5' : '6',
    tipiSede: electricity ? 'Energia' : 'Gas',
    isAutoproduttore: SOLAR_SITES.includes(idsede),
    indirizzo,
    cap,
    localita,
    provincia,
    nazione: 'ITALIA',
    schedaTecnicaEeToday: electricity
      ? {
          pod: codicePunto,
          idtensione: 1,
          valoreTensione: 220,
          codiceTensione: 'BT',
          potenzaDisponibile: 3.3,
          potenzaImpegnata: 3,
          iddistributore: 1,
          distributore: 'Reti Emilia',
          residente: line.prodotto.includes('Casa') ? 1 : 0,
          consumoAnnuo: usedLately('EE', idsede, 12),
          numeroFasce: isBusiness(line) ? 1 : 3,
          numeroCifreAttiva: METER_DIGITS,
          numeroCifreReattiva: METER_DIGITS,
          numeroCifrePotenza: METER_DIGITS,
          dataAllacciamento: '2008-05-12T00:00:00',
        }
      : null,
    schedaTecnicaGasToday: electricity
      ? null
      : {
          pdr: codicePunto,
          remi: '34612301',
          idcategoriaUso: 1,
          categoriaUso: 'Riscaldamento',
          idclassePrelievo: 1,
          classePrelievo: '7 giorni',
          dataAttivazione: line.dataAttivazione,
          iddistributore: 2,
          distributore: 'Reti Emilia Gas',
          // Large meters have a volume corrector.
          correttore: isBusiness(line) ? 1 : 0,
          cifreContatore: METER_DIGITS,
          matricolaContatore: `M${idsede}`,
          matricolaCorrettore: null,
          ccorrettivo: 1,
          pcs: 0.0381,
          consumoAnnuo: usedLately('GAS', idsede, 12),
          dataAllacciamento: '2008-05-12T00:00:00',
        },
  };
}

/** Splits an address such as "VIA ROMA 3" into the parts that forms need. */
export function partsOf(indirizzo: string): Required<Pick<Sede, 'iDDUG' | 'toponimo' | 'civico'>> {
  const [street, toponimo, civico] = indirizzo.split(/^(\S+) (.+?) (?=\d)/).filter(Boolean);
  return { iDDUG: STREETS.indexOf(street) + 1, toponimo, civico };
}

function toOffice(
  home: Sede,
  isCompany: boolean,
  { cellulare, email }: Pick<Sede, 'cellulare' | 'email'>,
): Sede {
  const idsede = 8000 + home.idanagrafica;
  return {
    ...home,
    ...partsOf(home.indirizzo),
    idsede,
    codiceSede: `S${idsede}`,
    descrizioneSede: 'SEDE LEGALE',
    idtipiSede: isCompany ? '1,2,3' : '1,3',
    tipiSede: isCompany ? 'Legale,Operativa,Invio Fatture' : 'Legale,Invio Fatture',
    isAutoproduttore: false,
    cellulare,
    telefono: '0522 123456',
    email,
    schedaTecnicaEeToday: null,
    schedaTecnicaGasToday: null,
  };
}

export interface LetturaGas {
  idSede: number;
  data: string;
  lettura: number;
  origineDati: string;
  pcs: number;
  tipoLettura: string;
  idTipoLettura: number | null;
}

export interface LetturaEne {
  idSede: number;
  data: string;
  origineDati: string;
  [register: `lettura${string}F${number}`]: number;
}

/** The readings of all meters at the end of each of the last twelve months. */
export const letture = perWorld('letture', (world) => {
  const metersOf = (service: CodUtility) =>
    contratti(world).all.filter(
      ({ codUtility, idmacroStato }) => codUtility === service && idmacroStato === 2,
    );
  const months = [...Array(12).keys()];
  return {
    gas: metersOf('GAS').flatMap(({ idsede: idSede }) =>
      months.map((ago): LetturaGas => ({
        idSede,
        data: monthsFromNow(-ago, 0),
        lettura: 4312 - 7 * (idSede - 7002) - usedLately('GAS', idSede, ago),
        origineDati: ago % 3 ? 'Distributore' : 'Autolettura',
        pcs: 0.0381,
        tipoLettura: 'Effettiva',
        idTipoLettura: null,
      })),
    ),
    energia: metersOf('EE').flatMap((line) =>
      months.map((ago): LetturaEne => {
        const { idsede: idSede } = line;
        const total = 24441 - 40 * (idSede - 7001) - usedLately('EE', idSede, ago);
        const [F1, F2, F3] = byBand(total);
        const registers = isBusiness(line) ? { F4: total } : { F1, F2, F3 };
        return {
          idSede,
          data: monthsFromNow(-ago, 0),
          origineDati: 'Distributore',
          ...Object.fromEntries(
            Object.entries(registers).flatMap(([band, value]) => [
              [`letturaAttiva${band}`, value],
              [`letturaReattiva${band}`, Math.round(value * 0.45)],
              [`letturaPotenza${band}`, 3],
            ]),
          ),
        };
      }),
    ),
  };
});

const gasReadings = (world: World, idsede: number) =>
  letture(world).gas.filter(({ idSede }) => idSede === idsede);

interface SediArgs {
  idsede?: number;
  idanagrafica?: string[];
  idtipiSede?: string;
  isAutoproduttore?: boolean;
}

const NEWEST_FIRST = 'data desc';

type ReadingsArgs = Parameters<typeof sortedPage>[1];

const ownSites = ({ world, person }: Call) => sedi(world).all.filter(ownedBy(person));

const REGISTERS = ['Attiva', 'Reattiva', 'Potenza'].flatMap((kind) =>
  [1, 2, 3, 4].map((band) => `lettura${kind}F${band}`),
);

export const feature: Feature = {
  routes: {
    'POST api/misure/sedi': (call) =>
      envelope(
        ownSites(call)
          .filter((site) => site.schedaTecnicaEeToday && call.body.idAnagrafica.includes(site.idanagrafica))
          .map(({ idsede, idanagrafica, schedaTecnicaEeToday, ...site }) => ({
            idSede: idsede,
            idAnagrafica: idanagrafica,
            pod: schedaTecnicaEeToday?.pod,
            descrizioneSede: site.descrizioneSede,
            indirizzo: site.indirizzo,
            cap: site.cap,
            localita: site.localita,
            provincia: site.provincia,
            ragSocAnagrafica: ownerOf(idanagrafica, call).ragSoc,
          })),
      ),

    'GET api/lettura/gas/get': ({ world, query }) => {
      const count = Number(query.get('lastLetture')) || undefined;
      const rows = gasReadings(world, Number(query.get('idsede')));
      return envelope({ letturaGas: sortedPage(rows, { first: count, sort: NEWEST_FIRST }) });
    },
  },
  types: `
    type SchedaTecnicaEe {
      pod: String
      idtensione: Int
      valoreTensione: Float
      codiceTensione: String
      potenzaDisponibile: Float
      potenzaImpegnata: Float
      iddistributore: Int
      distributore: String
      residente: Int
      consumoAnnuo: Float
      numeroFasce: Int
      numeroCifreAttiva: Int
      numeroCifreReattiva: Int
      numeroCifrePotenza: Int
      dataAllacciamento: String
    }
    type SchedaTecnicaGas {
      pdr: String
      remi: String
      idcategoriaUso: Int
      categoriaUso: String
      idclassePrelievo: Int
      classePrelievo: String
      dataAttivazione: String
      iddistributore: Int
      distributore: String
      correttore: Int
      cifreContatore: Int
      matricolaContatore: String
      matricolaCorrettore: String
      ccorrettivo: Float
      pcs: Float
      consumoAnnuo: Float
      dataAllacciamento: String
    }
    type LetturaGas {
      idSede: Int
      data: String
      lettura: Float
      origineDati: String
      pcs: Float
      tipoLettura: String
      idTipoLettura: Int
    }
    type LetturaEne {
      idSede: Int
      data: String
      origineDati: String
      ${REGISTERS.map((register) => `${register}: Float`).join('\n      ')}
    }
    type Sede {
      idsede: Int!
      idanagrafica: Int!
      idanagraficaNavigation: AnagraficaNavigation
      codiceSede: String
      descrizioneSede: String
      idtipiSede: String
      tipiSede: String
      idsedeFatturazione: Int
      indirizzo: String
      cap: String
      localita: String
      provincia: String
      nazione: String
      cellulare: String
      telefono: String
      fax: String
      email: String
      iDDUG: Int
      toponimo: String
      civico: String
      frazione: String
      schedaTecnicaEeToday: SchedaTecnicaEe
      schedaTecnicaGasToday: SchedaTecnicaGas
      letturaGas(first: Int, sort: String): [LetturaGas]
      letturaEne(first: Int, sort: String): [LetturaEne]
    }
    extend type Query {
      sedi(
        idsede: Int
        idanagrafica: [String]
        idtipiSede: String
        isAutoproduttore: Boolean
        bitMask: String
      ): [Sede]
    }
  `,
  queries: {
    sedi: ({ idsede, idanagrafica, idtipiSede, isAutoproduttore }: SediArgs, call) => {
      const types = idtipiSede?.split(',');
      return ownSites(call)
        .filter((site) => idsede === undefined || site.idsede === idsede)
        .filter((site) => !idanagrafica || idanagrafica.includes(String(site.idanagrafica)))
        .filter((site) => !types || site.idtipiSede.split(',').some((type) => types.includes(type)))
        .filter((site) => !isAutoproduttore || site.isAutoproduttore)
        .map((site) => ({
          ...site,
          idanagraficaNavigation: ownerOf(site.idanagrafica, call),
          dichiarazioneCatastale: declarationOf(call, site.idsede),
          letturaGas: (list: ReadingsArgs) =>
            sortedPage(gasReadings(call.world, site.idsede), { sort: NEWEST_FIRST, ...list }),
          letturaEne: (list: ReadingsArgs) =>
            sortedPage(
              letture(call.world).energia.filter(({ idSede }) => idSede === site.idsede),
              { sort: NEWEST_FIRST, ...list },
            ),
        }));
    },
  },
};
