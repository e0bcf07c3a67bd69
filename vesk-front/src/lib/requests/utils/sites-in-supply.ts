import type { Contratto } from '@vesk-front/contratto/models/contratto';
import type { Sede } from '@vesk-front/sede/models/sede';

const CANCELLED = 11;

/**
 * The sites that are supplied at `now`. The first contract line of a site that has begun and not ended decides.
 * `isUndatedBegun` is true if a line without a first day counts as begun.
 */
export function sitesInSupply<S extends Sede>(
  sites: readonly S[],
  contracts: readonly Contratto[],
  now: Date,
  isUndatedBegun = false,
): S[] {
  const isOpen = ({ codUtility, idstatoRiga, dataCessazione, dataFineValidita }: Contratto) => {
    const end = dataCessazione ?? dataFineValidita;
    return idstatoRiga !== CANCELLED && (codUtility === 'EE' || codUtility === 'GAS') && end && now <= end;
  };
  const openLines = new Map<number | undefined, Contratto[]>();
  for (const line of contracts.filter(isOpen)) {
    openLines.set(line.idsede, [...(openLines.get(line.idsede) ?? []), line]);
  }
  const hasBegun = (site: S, { codUtility, dataInizioValidita }: Contratto) => {
    const sheet = codUtility === 'EE' ? site.schedaTecnicaEeToday : site.schedaTecnicaGasToday;
    const start = sheet?.dataAllacciamento ?? dataInizioValidita;
    return start ? start <= now : isUndatedBegun;
  };
  return sites.filter((site) => {
    const current = openLines.get(site.idsede)?.find((line) => hasBegun(site, line));
    return (current?.idrigaContratto ?? 0) > 0;
  });
}
