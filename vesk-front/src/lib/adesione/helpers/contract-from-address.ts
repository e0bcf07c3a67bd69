import { AdesioneUrlParams } from '../const/adesione-url-params';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

const KNOWN_PARAMS: readonly string[] = Object.values(AdesioneUrlParams);

/** The code of the partner that referred the customer. */
export function partnerOf(address: URLSearchParams): string | null {
  return address.get(AdesioneUrlParams.Partner) ?? address.get(AdesioneUrlParams.CodicePartner);
}

/** The contract's values in the page's address. Missing ones are left out, because the form has defaults. */
export function contractFromAddress(
  address: URLSearchParams,
  codicepartner: string | null,
): ContrattoAdesione {
  const operazione = address.get(AdesioneUrlParams.Operazione);
  const frequenza = parseInt(address.get(AdesioneUrlParams.Frequenza) ?? '', 10);
  const promoCode = address.get(AdesioneUrlParams.PromoCode);
  const customValues = [...address].filter(([name]) => !KNOWN_PARAMS.includes(name));
  return {
    Info: operazione ? { Operazione: operazione } : {},
    Pagamento: Number.isNaN(frequenza) ? {} : { IdPagamentoFrequenza: frequenza },
    Custom: { ...Object.fromEntries(customValues), ...(codicepartner !== null && { codicepartner }) },
    AidRighe: promoCode ? { ModConoscenza: 'promocode', CodicePromozionale: promoCode } : {},
  };
}
