import { AdesioneUrlParams } from '../const/adesione-url-params';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

const NAMED: readonly string[] = Object.values(AdesioneUrlParams);

/** Who has brought the customer. */
export function partnerOf(address: URLSearchParams): string | null {
  return address.get(AdesioneUrlParams.Partner) ?? address.get(AdesioneUrlParams.CodicePartner);
}

/**
 * What the page's address says of the contract. What it doesn't say is left out: the form may begin with a value of its
 * own there.
 */
export function contractFromAddress(
  address: URLSearchParams,
  codicepartner: string | null,
): ContrattoAdesione {
  const operazione = address.get(AdesioneUrlParams.Operazione);
  const frequenza = parseInt(address.get(AdesioneUrlParams.Frequenza) ?? '', 10);
  const promoCode = address.get(AdesioneUrlParams.PromoCode);
  const others = [...address].filter(([name]) => !NAMED.includes(name));
  return {
    Info: operazione ? { Operazione: operazione } : {},
    Pagamento: Number.isNaN(frequenza) ? {} : { IdPagamentoFrequenza: frequenza },
    Custom: { ...Object.fromEntries(others), ...(codicepartner !== null && { codicepartner }) },
    AidRighe: promoCode ? { ModConoscenza: 'promocode', CodicePromozionale: promoCode } : {},
  };
}
