import type { Contratto } from '@vesk-front/contratto/models/contratto';
import type { Sede } from '@vesk-front/sede/models/sede';

const CANCELLED = 11;

/**
 * The sites that are supplied at a moment: the first of their contract lines that has begun and not ended tells.
 * `isUndatedBegun` says what holds for a line without a first day.
 */
export function sitesInSupply<S extends Sede>(
  sites: readonly S[],
  contracts: readonly Contratto[],
  now: Date,
  isUndatedBegun = false,
): S[] {
  const open = contracts.filter(({ codUtility, idstatoRiga, dataCessazione, dataFineValidita }) => {
    const end = dataCessazione ?? dataFineValidita;
    return idstatoRiga !== CANCELLED && (codUtility === 'EE' || codUtility === 'GAS') && end && now <= end;
  });
  const hasBegun = (site: S, { codUtility, dataInizioValidita }: Contratto) => {
    const sheet = codUtility === 'EE' ? site.schedaTecnicaEeToday : site.schedaTecnicaGasToday;
    const start = sheet?.dataAllacciamento ?? dataInizioValidita;
    return start ? start <= now : isUndatedBegun;
  };
  return sites.filter((site) => {
    const current = open.find((contract) => contract.idsede === site.idsede && hasBegun(site, contract));
    return (current?.idrigaContratto ?? 0) > 0;
  });
}
