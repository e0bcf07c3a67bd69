import { daysFromToday, monthsFromNow } from '../dates.ts';
import type { Call, Feature } from '../feature.ts';
import { sortedPage } from '../lists.ts';
import { ownedBy } from '../people.ts';
import { type CodUtility, used } from '../usage.ts';
import { type World, perWorld } from '../world.ts';

/** A way of paying the bills of a supply. */
export type TipoPagamento = 'Bollettino postale' | 'Addebito diretto SEPA' | 'Carta di credito';

/** A contract line. */
export interface Contratto {
  idrigaContratto: number;
  idcontratto: number;
  idanagrafica: number;
  codUtility: CodUtility;
  codicePunto: string;
  idsede: number;
  descrizioneSede: string;
  indirizzo: string;
  cap: string;
  localita: string;
  provincia: string;
  /** 1 being activated, 2 active, 3 ended. */
  idmacroStato: 1 | 2 | 3;
  macroStato: string;
  idstatoRiga: number;
  statoRiga: string;
  prodotto: string;
  tipoPagamento: TipoPagamento;
  frequenzaFatturazione: string;
  /** The amount that the customer pays each month, if one was agreed. */
  currentCarica: number | null;
  dataStipula: string;
  dataAttivazione: string | null;
  dataInizioValidita: string;
  dataFineValidita: string;
  dataCessazione: string | null;
  canInsertLettura: boolean;
  tipoLettura: number | null;
  finestraLetturaDal: string | null;
  finestraLetturaAl: string | null;
  idbanca: number | null;
  idcreditcard: number | null;
}

type Place = Pick<Contratto, 'cap' | 'localita' | 'provincia'>;

const REGGIO: Place = { cap: '42121', localita: "REGGIO NELL'EMILIA", provincia: 'RE' };
const MONTI: Place = { cap: '42035', localita: "CASTELNOVO NE' MONTI", provincia: 'RE' };

const STATES = {
  1: { macroStato: 'In lavorazione', idstatoRiga: 3, statoRiga: 'In attivazione' },
  2: { macroStato: 'Attivo', idstatoRiga: 5, statoRiga: 'Attivo' },
  3: { macroStato: 'Non attivo', idstatoRiga: 8, statoRiga: 'Cessato' },
};

/** Start and end of a contract line by state, in months from now. Active ones begin with their oldest bill. */
const VALIDITY = { 1: [1, 25], 2: [-16, 8], 3: [-40, -16] };

const wayOfPaying = ({ idbanca, idcreditcard }: Partial<Contratto>): TipoPagamento =>
  idbanca ? 'Addebito diretto SEPA' : idcreditcard ? 'Carta di credito' : 'Bollettino postale';

function createSupplies() {
  let count = 0;
  return (
    idanagrafica: number,
    codUtility: CodUtility,
    indirizzo: string,
    place: Place,
    more: Partial<Contratto> = {},
  ): Contratto => {
    count += 1;
    const idmacroStato = more.idmacroStato ?? 2;
    const [from, to] = VALIDITY[idmacroStato];
    const { dataInizioValidita: start = monthsFromNow(from), dataFineValidita: end = monthsFromNow(to) } =
      more;
    const electricity = codUtility === 'EE';
    /** Customers can send readings of active supplies. */
    const acceptsReadings = idmacroStato === 2;
    return {
      idrigaContratto: 5000 + count,
      idcontratto: 4000 + count,
      idanagrafica,
      codUtility,
      codicePunto: electricity ? `IT001E${48271634 + count}` : `0308100051${8830 + count}`,
      idsede: 7000 + count,
      descrizioneSede: indirizzo,
      indirizzo,
      ...place,
      idmacroStato,
      ...STATES[idmacroStato],
      prodotto: electricity ? 'Luce Casa Verde' : 'Gas Casa Prezzo Fisso 24 mesi',
      tipoPagamento: wayOfPaying(more),
      frequenzaFatturazione: 'Bimestrale',
      currentCarica: null,
      dataStipula: idmacroStato === 1 ? daysFromToday(-6) : start,
      dataAttivazione: idmacroStato === 1 ? null : start,
      dataInizioValidita: start,
      dataFineValidita: end,
      dataCessazione: idmacroStato === 3 ? end : null,
      canInsertLettura: acceptsReadings,
      tipoLettura: null,
      finestraLetturaDal: acceptsReadings ? daysFromToday(-4) : null,
      finestraLetturaAl: acceptsReadings ? daysFromToday(5) : null,
      idbanca: null,
      idcreditcard: null,
      ...more,
    };
  };
}

export const contratti = perWorld('contratti', () => {
  const supply = createSupplies();
  const business = { idbanca: 603 };
  const forBuilding = (idanagrafica: number, codUtility: CodUtility, indirizzo: string, place: Place) =>
    supply(idanagrafica, codUtility, indirizzo, place, {
      prodotto: codUtility === 'EE' ? 'Luce Condominio' : 'Gas Condominio',
    });
  const staircases = (sell: typeof forBuilding, idanagrafica: number, address: string) =>
    [...'AABB'].map((letter, index) =>
      sell(idanagrafica, index % 2 ? 'GAS' : 'EE', `${address}, SCALA ${letter}`, MONTI),
    );
  const home = supply(1001, 'EE', 'VIA GIUSEPPE GARIBALDI 145/B', REGGIO, {
    currentCarica: 85,
    idcreditcard: 1001,
    dataInizioValidita: '2024-02-01T00:00:00',
  });
  return {
    all: [
      home,
      supply(1001, 'GAS', 'VIA GIUSEPPE GARIBALDI 145/B', REGGIO, { idcreditcard: 1001 }),
      supply(1001, 'GAS', 'PIAZZA SANTA MARIA MAGGIORE 7, SCALA B', MONTI, { idmacroStato: 1, idbanca: 602 }),
      supply(1002, 'EE', 'VIA EMILIA ALL’ANGELO 14', REGGIO, { ...business, prodotto: 'Luce Impresa' }),
      supply(1002, 'GAS', 'VIA EMILIA ALL’ANGELO 14', REGGIO, { ...business, prodotto: 'Gas Impresa' }),
      ...Array.from({ length: 240 }, (_, index) =>
        forBuilding(1003, index % 2 ? 'GAS' : 'EE', `VIA DEI MILLE ${1 + (index >> 1)}`, REGGIO),
      ),
      ...staircases(forBuilding, 1031, 'VIA AURORA 5'),
      ...staircases(forBuilding, 1032, 'VIA VERDI 12'),
      ...staircases(forBuilding, 1033, 'VIA DELLE QUERCE 8'),
      ...staircases(supply, 1034, 'VIA ROMA 21'),
      supply(1004, 'EE', 'VIALE DEI TIGLI 3', MONTI),
      supply(1041, 'GAS', 'VIALE DEI TIGLI 5', MONTI),
      // The previous contract for the same flat.
      supply(1001, 'EE', home.indirizzo, REGGIO, {
        idmacroStato: 3,
        codicePunto: home.codicePunto,
        idsede: home.idsede,
        prodotto: 'Luce Casa 2021',
        idbanca: 601,
        dataFineValidita: '2024-01-31T00:00:00',
        dataInizioValidita: '2021-02-01T00:00:00',
      }),
    ],
  };
});

/** The consumption of these sites in the month of this day. Without a contract there is none. */
export const usedAt = (world: World, idSedi: number[], day: string): number =>
  contratti(world)
    .all.filter(({ idsede }) => idSedi.includes(idsede))
    .filter((line) => line.dataInizioValidita <= day && day < line.dataFineValidita)
    .reduce((sum, { codUtility, idsede }) => sum + used(codUtility, idsede, day), 0);

/** The customer record, as contracts, sites and invoices contain it. */
export const ownerOf = (idanagrafica: number, { person }: Call) => ({
  ragSoc: person.anagrafiche.find(({ idAnagrafica }) => idAnagrafica === idanagrafica)?.ragSoc,
});

interface ContrattiArgs {
  idanagrafica?: string[];
  idmacroStato?: number[];
  lastContrattoSede?: boolean;
  idrigaContratto?: number;
  idbanca?: number;
  idcreditcard?: number;
  codUtility?: string[];
  sort?: string;
  first?: number;
  offset?: number;
}

export const feature: Feature = {
  types: `
    type AnagraficaNavigation {
      ragSoc: String
    }
    type Contratto {
      idrigaContratto: Int!
      idcontratto: Int
      idanagrafica: Int!
      idanagraficaNavigation: AnagraficaNavigation
      codUtility: String
      codicePunto: String
      idsede: Int
      descrizioneSede: String
      indirizzo: String
      localita: String
      provincia: String
      idmacroStato: Int
      macroStato: String
      idstatoRiga: Int
      statoRiga: String
      prodotto: String
      tipoPagamento: String
      frequenzaFatturazione: String
      currentCarica: Float
      dataStipula: String
      dataAttivazione: String
      dataInizioValidita: String
      dataFineValidita: String
      dataCessazione: String
      canInsertLettura: Boolean
      tipoLettura: Int
      finestraLetturaDal: String
      finestraLetturaAl: String
      idbanca: Int
      idcreditcard: Int
    }
    extend type Query {
      contratti(
        idanagrafica: [String]
        idmacroStato: [Int]
        lastContrattoSede: Boolean
        idrigaContratto: Int
        idbanca: Int
        idcreditcard: Int
        bitMask: String
        codUtility: [String]
        first: Int
        offset: Int
        sort: String
        distinct: Boolean
      ): [Contratto]
    }
  `,
  queries: {
    contratti: (args: ContrattiArgs, call) => {
      const { idanagrafica, idmacroStato, lastContrattoSede, codUtility, ...list } = args;
      const all = contratti(call.world).all.filter(ownedBy(call.person));
      const isLast = (line: Contratto) =>
        all.every(
          (other) => other.idsede !== line.idsede || other.dataInizioValidita <= line.dataInizioValidita,
        );
      const found = all
        .filter((line) => !idanagrafica || idanagrafica.includes(String(line.idanagrafica)))
        .filter((line) => !idmacroStato || idmacroStato.includes(line.idmacroStato))
        .filter((line) => !codUtility || codUtility.includes(line.codUtility))
        .filter((line) => !lastContrattoSede || isLast(line))
        .filter((line) =>
          (['idrigaContratto', 'idbanca', 'idcreditcard'] as const).every(
            (key) => args[key] === undefined || args[key] === line[key],
          ),
        );
      return sortedPage(found, list).map((line) => ({
        ...line,
        idanagraficaNavigation: ownerOf(line.idanagrafica, call),
      }));
    },
  },
};
