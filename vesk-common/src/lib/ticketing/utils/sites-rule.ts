import { MotiviReclamoConfig } from '../models/motivi-reclamo';

/** A site as far as the rules for choosing sites go. */
interface TypedSite {
  idsede: number;
  listTipiSede: readonly number[];
}

/** Too few or too many sites. With a type, it is those of this type that were counted. */
export interface SitesError {
  min?: number;
  max?: number;
  idTipoSede?: number;
}

type Limits = Pick<MotiviReclamoConfig, 'minNumeroSedi' | 'maxNumeroSedi'>;
type SitesConfig = Limits & Pick<MotiviReclamoConfig, 'motiviReclamoSedi'>;

/** Where a request type limits its sites by type, others than those of these types are not for it. */
export function selectableSites<S extends TypedSite>(config: SitesConfig, sites: readonly S[]): S[] {
  const types = (config.motiviReclamoSedi ?? []).map(({ idTipoSede }) => idTipoSede);
  return sites.filter(
    ({ listTipiSede }) => !types.length || types.some((type) => listTipiSede.includes(type)),
  );
}

/** The first limit that the chosen sites break: those of the types, by their ids, and then that of all sites. */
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
