import type { Feature } from '../feature.ts';
import { ownedBy } from '../people.ts';
import { perWorld } from '../world.ts';

/** A declaration of intent, by which a company is billed without VAT up to `limiteImponibile`. */
const declaration = (iddichiarazione: number, idanagrafica: number, year: number, more: object = {}) => ({
  iddichiarazione,
  idanagrafica,
  articolo: 'N3.5',
  descrizioneArticolo: 'Non imponibile, art. 8, comma 1, lettera c), D.P.R. 633/72',
  dataInizio: `${year}-01-01T00:00:00`,
  dataFine: `${year}-12-31T00:00:00`,
  ufficioIva: 'REGGIO EMILIA',
  numDichIntento: `${(year - 1) % 100}120709${iddichiarazione}412345-000001`,
  codutility: 'EE',
  utility: 'Energia elettrica',
  idfornitore: 1,
  fornitore: 'Zanfor S.p.A.',
  limiteImponibile: 25000.5,
  codInterno: `D${iddichiarazione}`,
  codCliente: null,
  dataCliente: `${year - 1}-12-07T00:00:00`,
  dataAccettazione: `${year - 1}-12-09T00:00:00`,
  note: null,
  ...more,
});

const THIS_YEAR = new Date().getFullYear();

const gas = { codutility: 'GAS', utility: 'Gas naturale' };

const dichiarazioni = perWorld('dichiarazioniIva', () => ({
  all: [
    declaration(901, 1003, THIS_YEAR),
    declaration(902, 1003, THIS_YEAR, { ...gas, limiteImponibile: 8000, dataAccettazione: null }),
    declaration(903, 1003, THIS_YEAR - 1),
    declaration(904, 1002, THIS_YEAR, { codutility: 'EE,GAS', utility: 'Energia elettrica e gas naturale' }),
  ],
}));

interface DichiarazioneIvaArgs {
  idanagrafica: string;
  iddichiarazione?: string;
}

export const feature: Feature = {
  types: `
    type DichiarazioneIva {
      iddichiarazione: Int!
      idanagrafica: Int!
      articolo: String
      descrizioneArticolo: String
      dataInizio: String
      dataFine: String
      ufficioIva: String
      numDichIntento: String
      codutility: String
      utility: String
      idfornitore: Int
      fornitore: String
      limiteImponibile: Float
      codInterno: String
      codCliente: String
      dataCliente: String
      dataAccettazione: String
      note: String
    }
    extend type Query {
      dichiarazioneIva(idanagrafica: ID!, iddichiarazione: ID): [DichiarazioneIva]
    }
  `,
  queries: {
    dichiarazioneIva: ({ idanagrafica, iddichiarazione }: DichiarazioneIvaArgs, { world, person }) =>
      dichiarazioni(world)
        .all.filter(ownedBy(person))
        .filter((declared) => String(declared.idanagrafica) === idanagrafica)
        .filter((declared) => !iddichiarazione || String(declared.iddichiarazione) === iddichiarazione),
  },
};
