import { monthsFromNow } from '../dates.ts';
import { type Call, type Feature, Refusal } from '../feature.ts';
import { ownedBy } from '../people.ts';
import { byBand } from '../usage.ts';
import { sedi } from './sites.ts';
import { usedAt } from './supplies.ts';

const charges =
  (charge: number, isElectricity: boolean) =>
  ({ world, person, params, query }: Call) => {
    const site = sedi(world).all.find(({ idsede }) => idsede === Number(params.idSede));
    const count = Number(query.get('lastMonths'));
    if (!site || !ownedBy(person)(site) || !count) {
      throw new Refusal({}, 404);
    }
    return {
      consumoF1ProvPerc: isElectricity ? 34 : null,
      consumoMedioProv: charge * 0.8,
      consumiCarica: Array.from({ length: count }, (_, index) => {
        const firstOfTheMonth = monthsFromNow(index - count);
        const used = usedAt(world, [site.idsede], firstOfTheMonth);
        return {
          idSede: site.idsede,
          firstOfTheMonth,
          taglia: charge,
          consumoEffettivo: used,
          ...(isElectricity && { consumoEffettivoF1: byBand(used)[0] }),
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
