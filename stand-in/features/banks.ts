import { daysFromToday } from '../dates.ts';
import { type Feature, Refusal, envelope } from '../feature.ts';
import { sortedPage } from '../lists.ts';
import { ownedBy } from '../people.ts';
import { perWorld } from '../world.ts';

/** A bank account that pays a customer's bills. */
interface Banca {
  idbanca: number;
  idanagrafica: number;
  descrizioneAbi: string;
  descrizioneCab: string;
  iban: string;
  statoAllineamento: string;
  mandato: string;
  mandatoValidoDal: string;
  mandatoValidoAl: string | null;
  nomeReferente: string;
  cognomeReferente: string;
}

const bank = (idbanca: number, idanagrafica: number, more: Partial<Banca> = {}): Banca => ({
  idbanca,
  idanagrafica,
  descrizioneAbi: 'CASSA DI RISPARMIO DEL SECCHIA',
  descrizioneCab: 'REGGIO EMILIA, VIA EMILIA 4',
  iban: 'IT21T0542812800000000123601',
  statoAllineamento: 'Allineato',
  mandato: `M${idanagrafica}${idbanca}`,
  mandatoValidoDal: '2021-02-01T00:00:00',
  mandatoValidoAl: null,
  nomeReferente: 'MARIA',
  cognomeReferente: 'BELLINCIONI',
  ...more,
});

export const banche = perWorld('banche', () => ({
  all: [
    bank(601, 1001),
    bank(602, 1001, {
      descrizioneAbi: 'BANCA POPOLARE DEI MONTI',
      descrizioneCab: "CASTELNOVO NE' MONTI",
      iban: 'IT69V0987166280000000123602',
      statoAllineamento: 'In attesa della banca',
      mandatoValidoDal: daysFromToday(-6),
    }),
    bank(603, 1002, {
      iban: 'IT72V0542812800000000123603',
      nomeReferente: 'PAOLO',
      cognomeReferente: 'FERRI',
    }),
  ],
}));

interface BancheArgs {
  idanagrafica: string;
  first?: number;
  offset?: number;
  sort?: string;
}

export const feature: Feature = {
  types: `
    type Banca {
      idbanca: Int!
      descrizioneAbi: String
      iban: String
      statoAllineamento: String
    }
    extend type Query {
      banche(
        idanagrafica: String
        idstatoAllineamento: [Int]
        first: Int
        offset: Int
        sort: String
      ): [Banca]
    }
  `,
  queries: {
    banche: ({ idanagrafica, ...list }: BancheArgs, { world, person }) =>
      sortedPage(
        banche(world)
          .all.filter(ownedBy(person))
          .filter((bank) => String(bank.idanagrafica) === idanagrafica),
        list,
      ),
  },
  routes: {
    'GET api/banche/appoggio': () =>
      envelope({
        idbancaFornitore: 1,
        idfornitore: 1,
        predefinita: true,
        abi: '05428',
        cab: '12800',
        ibanprefix: 'IT52',
        cin: 'A',
        cc: '000000900100',
        codDomiciliazione: null,
        iban: 'IT52A0542812800000000900100',
        datpmo: '2019-01-02T00:00:00',
      }),
    'GET api/banche/:id': ({ world, params, person }) => {
      const found = banche(world)
        .all.filter(ownedBy(person))
        .find(({ idbanca }) => String(idbanca) === params.id);
      if (!found) {
        throw new Refusal({}, 404);
      }
      return envelope(found);
    },
  },
};
