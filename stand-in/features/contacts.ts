import { type Feature, Refusal } from '../feature.ts';
import { sortedPage } from '../lists.ts';
import { mobileOf, people } from '../people.ts';
import { perWorld } from '../world.ts';

/** A user who may act for a customer record. */
interface Contatto {
  idContatto: number;
  idAnagrafica: number;
  userOrigin: string;
  username: string;
  unifiedStatusCode: string;
  isValidating: boolean;
  nome: string;
  cognome: string;
  eMail: string;
  cellulare: string;
}

const STATES: Record<string, string> = { 'UN-0': 'Non attivo', 'UN-1': 'Attivo' };

export const contatti = perWorld('contatti', (world) => ({
  all: Object.values(people(world)).flatMap((person): Contatto[] => {
    const [{ idAnagrafica }] = person.anagrafiche;
    const own = {
      idContatto: person.idContatto,
      idAnagrafica,
      userOrigin: 'WEB',
      username: person.username,
      unifiedStatusCode: 'UN-1',
      isValidating: false,
      nome: person.nome,
      cognome: person.cognome,
      // Getters, because customers can change their mail address and number in their profile.
      get eMail() {
        return person.email;
      },
      get cellulare() {
        return person.cellulare;
      },
    };
    const other = (count: number, nome: string, more: Partial<Contatto> = {}): Contatto => {
      const username = `${nome}.${person.cognome}`.toLowerCase();
      const idContatto = own.idContatto * 10 + count;
      return {
        ...own,
        idContatto,
        cellulare: mobileOf(idContatto),
        username,
        nome,
        eMail: `${username}@example.it`,
        ...more,
      };
    };
    return [
      own,
      other(1, 'Anna'),
      other(2, 'Davide', { unifiedStatusCode: 'UN-0' }),
      other(3, 'Silvia', { unifiedStatusCode: 'UN-0', isValidating: true }),
    ];
  }),
}));

interface ContattiArgs {
  idContatto?: number;
  idAnagrafica?: string[];
  userOrigin?: string;
  unifiedStatusCode?: string[];
  sort?: string;
  first?: number;
  offset?: number;
}

export const feature: Feature = {
  types: `
    type Contatto {
      idContatto: Int!
      username: String
      unifiedStatusCode: String
      unifiedStatusDescription: String
      isActive: Boolean
      isValidating: Boolean
      userOrigin: String
      nome: String
      cognome: String
      cFisc: String
      nascitaLuogo: String
      nascitaProvincia: String
      nascitaData: String
      telefono1: String
      telefono2: String
      cellulare: String
      fax: String
      eMail: String
      tipoPersonaContatto: String
      privacyContratto: Boolean
      privacyCommerciale: Boolean
      privacyCommercialeTerzi: Boolean
      profilazioneConsumo: Boolean
    }
    extend type Query {
      contatti(idContatto: Int, idAnagrafica: [String], userOrigin: String, unifiedStatusCode: [String],
        first: Int, offset: Int, sort: String): [Contatto]
    }
  `,
  queries: {
    contatti: (args: ContattiArgs, { world, person }) => {
      const records = person.anagrafiche.map(({ idAnagrafica }) => idAnagrafica);
      const rows = contatti(world).all.filter(
        (row) =>
          records.includes(row.idAnagrafica) &&
          (!args.idContatto || row.idContatto === args.idContatto) &&
          (!args.userOrigin || row.userOrigin === args.userOrigin) &&
          (!args.idAnagrafica || args.idAnagrafica.includes(String(row.idAnagrafica))) &&
          (!args.unifiedStatusCode || args.unifiedStatusCode.includes(row.unifiedStatusCode)),
      );
      return sortedPage(rows, args).map((row) => ({
        ...row,
        isActive: row.unifiedStatusCode === 'UN-1',
        unifiedStatusDescription: STATES[row.unifiedStatusCode],
      }));
    },
  },
  routes: {
    'POST api/contatto/update-user-status': ({ world, body }) => {
      const row = contatti(world).all.find(
        ({ idContatto, userOrigin }) => idContatto === body.idContatto && userOrigin === body.userOrigin,
      );
      if (!row) {
        throw new Refusal({}, 404);
      }
      row.unifiedStatusCode = `UN-${body.statusCode}`;
      return {};
    },
  },
};
