import { MotiviReclamoConfig } from '../models/motivi-reclamo';

/** The fields of a site that the rules need. */
interface TypedSite {
  idsede: number;
  listTipiSede: readonly number[];
}

/** Too few or too many sites; with `idTipoSede`, of this type. */
export interface SitesError {
  min?: number;
  max?: number;
  idTipoSede?: number;
}

type Limits = Pick<MotiviReclamoConfig, 'minNumeroSedi' | 'maxNumeroSedi'>;
type SitesConfig = Limits & Pick<MotiviReclamoConfig, 'motiviReclamoSedi'>;

/** The sites that can be chosen. If the request type sets limits for site types, only sites of these types. */
export function selectableSites<S extends TypedSite>(config: SitesConfig, sites: readonly S[]): S[] {
  const types = (config.motiviReclamoSedi ?? []).map(({ idTipoSede }) => idTipoSede);
  return sites.filter(
    ({ listTipiSede }) => !types.length || types.some((type) => listTipiSede.includes(type)),
  );
}

/** The first limit that the chosen sites break. Limits of site types come first, by id, then the limit of all sites. */
export function checkSites(
  config: SitesConfig,
  chosen: readonly number[],
  sites: readonly TypedSite[],
): SitesError | null {
  const limits = new Map((config.motiviReclamoSedi ?? []).map((limit) => [limit.idTipoSede, limit]));
  const chosenTypes = sites
    .filter(({ idsede }) => chosen.includes(idsede))
    .flatMap(({ listTipiSede }) => listTipiSede);
  for (const [idTipoSede, limit] of [...limits].sort(([one], [other]) => one - other)) {
    const error = checkCount(chosenTypes.filter((type) => type === idTipoSede).length, limit);
    if (error) {
      return { ...error, idTipoSede };
    }
  }
  return checkCount(chosen.length, config);
}

function checkCount(count: number, { minNumeroSedi, maxNumeroSedi }: Limits): SitesError | null {
  const min = minNumeroSedi ?? 0;
  const max = maxNumeroSedi ?? Infinity;
  return count < min ? { min } : count > max ? { max } : null;
}
