import { randomUUID } from 'node:crypto';
import { daysFromToday, monthsFromNow } from '../dates.ts';
import { type Feature, FileReply, Refusal, envelope } from '../feature.ts';

const INDICES = [
  { idIndice: 1, nomeIndice: 'PUN medio mensile', minPeriod: 'MM' },
  { idIndice: 2, nomeIndice: 'PUN giornaliero', minPeriod: null },
  { idIndice: 3, nomeIndice: 'PSV', minPeriod: 'MM' },
];

const tokens = new Set<string>();

/** Price indices that the retailer publishes. */
export const feature: Feature = {
  routes: {
    'GET api/consumiindici/configurations': ({ person }) => {
      void person;
      return envelope(INDICES);
    },
    'GET api/consumiindici': ({ person, query }) => {
      void person;
      const index = INDICES.find(({ idIndice }) => idIndice === Number(query.get('idIndice')));
      if (!index) {
        throw new Refusal({}, 404);
      }
      const count = index.minPeriod ? 12 : 30;
      return envelope(
        Array.from({ length: count }, (_, position) => ({
          data: index.minPeriod ? monthsFromNow(position - count) : daysFromToday(position - count),
          valore: Math.round((110 + 30 * Math.sin(position / 2 + index.idIndice)) * 100) / 100,
          descrizione: index.nomeIndice,
          codUtility: index.idIndice === 3 ? 'GAS' : 'EE',
          unitMeasure: '€/MWh',
        })),
      );
    },
    'POST api/consumiindici/excel': ({ person, body }) => {
      void person;
      if (typeof body.idIndice !== 'string') {
        throw new Refusal();
      }
      const access_token = randomUUID();
      tokens.add(access_token);
      return { access_token };
    },
    'GET api/consumiindici/excel': ({ query }) => {
      if (!tokens.delete(query.get('token') ?? '')) {
        throw new Refusal({ invalidToken: true }, 403);
      }
      return new FileReply('indice.xlsx', 'application/vnd.ms-excel', 'indice');
    },
  },
};
