/*
 * Checks the limits on the number of chosen sites, per site type and in total, and which sites are
 * offered at all. The tests share four sites, of which site 30 has two types and so counts towards
 * the limits of both.
 */
import { SitesError, checkSites, selectableSites } from './sites-rule';

const site = (idsede: number, ...listTipiSede: number[]) => ({ idsede, listTipiSede });
const sites = [site(10, 1), site(20, 2), site(30, 1, 2), site(40, 5)];
const limit = (idTipoSede: number, minNumeroSedi: number | null, maxNumeroSedi: number | null = null) => ({
  idTipoSede,
  minNumeroSedi,
  maxNumeroSedi,
});

// Of two limits for one type the later wins, so one site satisfies `limit(1, 1)` after `limit(1,
// 2)`. Site 99 is not among the known sites, so it adds nothing to type 1 and breaks its minimum
// of 1.
it.each<[string, Parameters<typeof checkSites>[0], number[], SitesError | null]>([
  ['no limit', {}, [10, 20, 30, 40], null],
  ['too few', { minNumeroSedi: 2, maxNumeroSedi: null }, [10], { min: 2 }],
  ['too many', { maxNumeroSedi: 1 }, [10, 20], { max: 1 }],
  ['the lowest type first', { motiviReclamoSedi: [limit(2, 1), limit(1, 1)] }, [], { min: 1, idTipoSede: 1 }],
  [
    'a site counts for each of its types',
    { motiviReclamoSedi: [limit(1, 0, 0)] },
    [30],
    { max: 0, idTipoSede: 1 },
  ],
  ['a later limit of a type', { motiviReclamoSedi: [limit(1, 2), limit(1, 1)] }, [10], null],
  ['types before the whole', { minNumeroSedi: 3, motiviReclamoSedi: [limit(2, 1)] }, [20], { min: 3 }],
  [
    'an unknown site counts as a whole only',
    { motiviReclamoSedi: [limit(1, 1)] },
    [99],
    { min: 1, idTipoSede: 1 },
  ],
])('sites chosen for a request: %s', (_, config, chosen, error) => {
  expect(checkSites(config, chosen, sites)).toEqual(error);
});

it('offers the sites of the types that a request type limits, or all of them', () => {
  const offered = (config: Parameters<typeof selectableSites>[0]) =>
    selectableSites(config, sites).map(({ idsede }) => idsede);
  expect(offered({ motiviReclamoSedi: [] })).toEqual([10, 20, 30, 40]);
  // Site 30 is offered because one matching type is enough; site 10 has only type 1 and drops out.
  expect(offered({ motiviReclamoSedi: [limit(2, null), limit(5, null)] })).toEqual([20, 30, 40]);
});
