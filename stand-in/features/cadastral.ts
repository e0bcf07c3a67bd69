import { dateTimeText, daysFromToday, monthsFromNow } from '../dates.ts';
import { type Call, type Feature, Refusal, envelope } from '../feature.ts';
import { ownedBy } from '../people.ts';
import { perWorld } from '../world.ts';
import { contratti } from './supplies.ts';

interface Option {
  id: number;
  description: string;
}

const options = (...descriptions: string[]): Option[] =>
  descriptions.map((description, index) => ({ id: index + 1, description }));

/** By `lookupgroup`: types of properties, types of parcels, and the customer's rights to a supplied property. */
const LOOKUPS = [
  options('Immobile urbano', 'Terreno', 'Immobile non accatastato'),
  options('Fondiaria', 'Edificiale'),
  options('Proprietario', 'Usufruttuario', 'Titolare di altro diritto'),
];
const TITLES = options('Proprietà', 'Usufrutto', 'Locazione', 'Comodato', 'Altro titolo');
const LEVELS = options('Catasto terreni', 'Catasto fabbricati', 'Non iscritto');

const STATES = ['Da validare', 'Validato', 'Annullato'];

const TOWN_CODES: Record<string, string> = {
  "REGGIO NELL'EMILIA": 'H223',
  "CASTELNOVO NE' MONTI": 'C219',
};

interface Declaration extends Record<string, unknown> {
  iddichiarazione: number;
  idstato: number;
  dataDichiarazione: string;
}

/** Fields with an id from a list. Their names differ between replies and requests. */
const ID_FIELDS = {
  idtipoImmobile: ['TipoImmobile', LOOKUPS[0]],
  idtitoloUtilizzoImmobile: ['IDTitoloUtilizzoImmobile', TITLES],
  idtipoParticella: ['TipoParticella', LOOKUPS[1]],
  idqualificaTitolareUtenza: ['QualificaTitolareUtenza', LOOKUPS[2]],
  idlivelloIscrizioneCatasto: ['LivelloIscrizioneCatasto', LEVELS],
} as const;

const TEXT_FIELDS = [
  'codComuneCatastale',
  'comuneCatastale',
  'indTipo',
  'indToponimo',
  'indNumero',
  'edificio',
  'scala',
  'piano',
  'interno',
  'subalterno',
  'foglio',
  'sezioneUrbana',
  'particella',
  'particellaTavolareSuffisso',
];

const capital = (name: string) => name[0].toUpperCase() + name.slice(1);

/** The latest declaration of each site, by the site's id. */
export const declarations = perWorld('declarations', (): Record<number, Declaration> => {
  const declared = {
    validoAl: '2050-12-31T00:00:00',
    idtipoImmobile: 1,
    idtitoloUtilizzoImmobile: 1,
    indTipo: 'Via',
    indToponimo: 'Giuseppe Garibaldi',
    indNumero: '145/B',
    codComuneCatastale: 'H223',
    comuneCatastale: "Reggio nell'Emilia",
    foglio: '128',
    particella: '45',
    subalterno: '7',
  };
  return {
    7002: {
      ...declared,
      iddichiarazione: 301,
      idstato: 0,
      dataDichiarazione: daysFromToday(0),
      validoDal: monthsFromNow(0),
    },
    7003: {
      ...declared,
      codComuneCatastale: 'C219',
      comuneCatastale: "Castelnovo ne' Monti",
      foglio: '64',
      particella: '212',
      subalterno: '3',
      iddichiarazione: 300,
      idstato: 1,
      dataDichiarazione: monthsFromNow(-2),
      validoDal: monthsFromNow(-2),
    },
  };
});

/** The declaration of a site, with the text of each id. */
export function declarationOf({ world }: Call, idsede: number): Declaration | null {
  const declaration = declarations(world)[idsede];
  return (
    declaration && {
      ...declaration,
      stato: STATES[declaration.idstato],
      ...Object.fromEntries(
        Object.entries(ID_FIELDS).map(([name, [, list]]) => [
          name.slice(2),
          list.find(({ id }) => id === declaration[name])?.description,
        ]),
      ),
    }
  );
}

const siteOf = ({ world, person }: Call, idsede: number) => {
  const site = contratti(world)
    .all.filter(ownedBy(person))
    .find((line) => line.idsede === idsede);
  if (!site) {
    throw new Refusal();
  }
  return site;
};

const isThisMonth = (date: string) => date.slice(0, 7) === dateTimeText(new Date()).slice(0, 7);

function save(call: Call, declaration: Declaration) {
  const { body, world } = call;
  siteOf(call, body.IDSede);
  declarations(world)[body.IDSede] = {
    ...declaration,
    validoAl: '2050-12-31T00:00:00',
    ...Object.fromEntries(TEXT_FIELDS.map((name) => [name, body[capital(name)]])),
    ...Object.fromEntries(Object.entries(ID_FIELDS).map(([name, [sent]]) => [name, body[sent] || null])),
  };
  return envelope(null);
}

export const feature: Feature = {
  routes: {
    'GET api/lookup/dati-catastali-lookup': ({ query }) => LOOKUPS[Number(query.get('lookupgroup'))],
    'GET api/lookup/dati-catastali-titoli-utilizzo-immobile': () => TITLES,
    'GET api/lookup/dati-catastali-livelli-iscrizione-catasto': () => LEVELS,

    'GET api/dati-catastali/comune/exists': (call) => {
      const site = siteOf(call, Number(call.query.get('idSede')));
      const code = call.query.get('codiceComune');
      const name = call.query.get('descrizioneComune');
      const isValid =
        (!code || code.toUpperCase() === TOWN_CODES[site.localita]) &&
        (!name || name.toUpperCase() === site.localita);
      return envelope({ isValid });
    },

    /** A site can have one new declaration a month. */
    'POST api/dati-catastali/dichiarazione-catastale': (call) => {
      const latest = declarations(call.world)[call.body.IDSede];
      if (latest && isThisMonth(latest.dataDichiarazione)) {
        throw new Refusal({ alreadyExists: true });
      }
      return save(call, {
        iddichiarazione: 400 + Object.keys(declarations(call.world)).length,
        idstato: 0,
        dataDichiarazione: daysFromToday(0),
        validoDal: monthsFromNow(0),
      });
    },

    'PUT api/dati-catastali/dichiarazione-catastale': (call) => {
      const { IDSede, IDDichiarazione, ValidoDal } = call.body;
      const latest = declarations(call.world)[IDSede];
      if (latest?.iddichiarazione !== IDDichiarazione || latest.idstato !== 0) {
        throw new Refusal();
      }
      return save(call, { ...latest, validoDal: ValidoDal });
    },
  },
  types: `
    type DichiarazioneCatastale {
      iddichiarazione: Int!
      idstato: Int
      stato: String
      dataDichiarazione: String
      validoDal: String
      validoAl: String
      ${TEXT_FIELDS.map((name) => `${name}: String`).join('\n      ')}
      ${Object.keys(ID_FIELDS)
        .map((name) => `${name}: Int\n      ${name.slice(2)}: String`)
        .join('\n      ')}
    }
    extend type Sede {
      dichiarazioneCatastale: DichiarazioneCatastale
    }
  `,
};
