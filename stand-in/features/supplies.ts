import { monthsFromNow } from '../dates.ts';
import type { Feature } from '../feature.ts';
import { listed } from '../lists.ts';
import { perWorld } from '../world.ts';

export interface Contratto {
  idrigaContratto: number;
  idanagrafica: number;
  codUtility: 'EE' | 'GAS';
  codicePunto: string;
  idsede: number;
  indirizzo: string;
  localita: string;
  provincia: string;
  idmacroStato: number;
  macroStato: string;
  statoRiga: string;
  descrizioneSede: string;
  dataInizioValidita: string;
  dataFineValidita: string | null;
  idbanca: number | null;
  idcreditcard: number | null;
}

const STATES: Record<number, string> = { 1: 'In lavorazione', 2: 'Attivo', 3: 'Non attivo', 4: 'Bloccato' };

let nextId = 0;

function supply(
  idanagrafica: number,
  codUtility: Contratto['codUtility'],
  indirizzo: string,
  [localita, provincia]: [string, string],
  idmacroStato = 2,
): Contratto {
  nextId += 1;
  return {
    idrigaContratto: 5000 + nextId,
    idanagrafica,
    codUtility,
    codicePunto: codUtility === 'EE' ? `IT001E${48271634 + nextId}` : `0308100051${8830 + nextId}`,
    idsede: 7000 + nextId,
    indirizzo,
    localita,
    provincia,
    idmacroStato,
    macroStato: STATES[idmacroStato],
    statoRiga: STATES[idmacroStato],
    descrizioneSede: indirizzo,
    dataInizioValidita: monthsFromNow(-1 - (nextId % 30)),
    dataFineValidita: idmacroStato === 3 ? monthsFromNow(-1) : null,
    idbanca: null,
    idcreditcard: null,
  };
}

const REGGIO: [string, string] = ["REGGIO NELL'EMILIA", 'RE'];
const MONTI: [string, string] = ["CASTELNUOVO NE' MONTI", 'RE'];

export const contratti = perWorld('contratti', () => {
  nextId = 0;
  return {
    all: [
      supply(1001, 'EE', 'VIA GIUSEPPE GARIBALDI 145/B', REGGIO),
      supply(1001, 'GAS', 'VIA GIUSEPPE GARIBALDI 145/B', REGGIO),
      supply(1001, 'GAS', 'PIAZZA SANTA MARIA MAGGIORE 7, SCALA B', MONTI, 1),
      supply(1002, 'EE', 'VIA EMILIA ALL’ANGELO 14', REGGIO),
      supply(1002, 'GAS', 'VIA EMILIA ALL’ANGELO 14', REGGIO),
      ...Array.from({ length: 240 }, (_, index) =>
        supply(1003, index % 2 ? 'GAS' : 'EE', `VIA DEI MILLE ${1 + (index >> 1)}`, REGGIO),
      ),
      ...[1031, 1032, 1033, 1034].flatMap((id) =>
        Array.from({ length: 4 }, (_, index) =>
          supply(id, index % 2 ? 'GAS' : 'EE', `VIA VERDI ${(id % 100) + index}`, MONTI),
        ),
      ),
      supply(1004, 'EE', 'VIALE DEI TIGLI 3', MONTI),
      supply(1041, 'GAS', 'VIALE DEI TIGLI 5', MONTI),
    ],
  };
});

interface ContrattiArgs {
  idanagrafica?: string[];
  idmacroStato?: number[];
  codUtility?: string[];
  sort?: string;
  first?: number;
  offset?: number;
}

export const feature: Feature = {
  types: `
    type Contratto {
      idrigaContratto: Int!
      idanagrafica: Int!
      codUtility: String
      codicePunto: String
      idsede: Int
      indirizzo: String
      localita: String
      provincia: String
      idmacroStato: Int
      macroStato: String
      statoRiga: String
      descrizioneSede: String
      dataInizioValidita: String
      dataFineValidita: String
      idbanca: Int
      idcreditcard: Int
    }
    extend type Query {
      contratti(
        idanagrafica: [String]
        idmacroStato: [Int]
        lastContrattoSede: Boolean
        codUtility: [String]
        first: Int
        offset: Int
        sort: String
        distinct: Boolean
        bitMask: String
      ): [Contratto]
    }
  `,
  queries: {
    contratti: ({ idanagrafica, idmacroStato, codUtility, ...list }: ContrattiArgs, { world, person }) => {
      const own = person.anagrafiche.map((one) => one.idAnagrafica);
      const found = contratti(world)
        .all.filter((one) => own.includes(one.idanagrafica))
        .filter((one) => !idanagrafica || idanagrafica.includes(String(one.idanagrafica)))
        .filter((one) => !idmacroStato || idmacroStato.includes(one.idmacroStato))
        .filter((one) => !codUtility || codUtility.includes(one.codUtility));
      return listed(found, list);
    },
  },
};
