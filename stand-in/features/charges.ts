import { monthsFromNow } from '../dates.ts';
import { type Call, type Feature, Refusal } from '../feature.ts';
import { ownedBy } from '../people.ts';
import { sedi } from './sites.ts';

/** Consumption of each month, as a share of the agreed amount. */
const SHARES = [1.05, 0.92, 0.88, 0.7, 0.64, 0.75, 0.98, 1.1, 0.8, 0.72, 0.86, 1.02];

const charges =
  (charge: number, isElectricity: boolean) =>
  ({ world, person, params, query }: Call) => {
    const site = sedi(world).all.find(({ idsede }) => idsede === Number(params.idSede));
    const count = Number(query.get('lastMonths'));
    if (!site || !ownedBy(person)(site) || !count) {
      throw new Refusal({}, 404);
    }
    return {
      consumoF1ProvPerc: isElectricity ? 33.5 : null,
      consumoMedioProv: charge * 0.8,
      consumiCarica: Array.from({ length: count }, (_, index) => {
        const firstOfTheMonth = monthsFromNow(index - count);
        const used = Math.round(charge * SHARES[Number(firstOfTheMonth.slice(5, 7)) - 1] * 10) / 10;
        return {
          idSede: site.idsede,
          firstOfTheMonth,
          taglia: charge,
          consumoEffettivo: used,
          ...(isElectricity && { consumoEffettivoF1: Math.round(used * 0.4) }),
        };
      }),
    };
  };

/** Monthly consumption beside the amount that the customer has agreed to each month. */
export const feature: Feature = {
  routes: {
    'GET api/carica/consumi-energia/:idSede': charges(250, true),
    'GET api/carica/consumi-gas/:idSede': charges(90, false),
  },
};
