import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';

/** Too few or too many invoices. A `max` of 0 means that none may be chosen. */
export interface InvoicesError {
  min?: number;
  max?: number;
}

type InvoicesConfig = Pick<MotiviReclamoConfig, 'statoPagamento' | 'minNumeroFatture' | 'maxNumeroFatture'>;

/** A request type is about invoices or sites, not both. */
export function isAboutInvoices(config: InvoicesConfig): boolean {
  const { statoPagamento, minNumeroFatture, maxNumeroFatture } = config;
  return Boolean(statoPagamento) || (maxNumeroFatture ?? 0) > 0 || (minNumeroFatture ?? 0) > 0;
}

export function isAboutSites(config: MotiviReclamoConfig): boolean {
  return config.maxNumeroSedi !== 0 && !isAboutInvoices(config);
}

/** A largest number of 0 allows none on web pages, but means no limit in the app. */
export function checkInvoices(
  { statoPagamento, minNumeroFatture, maxNumeroFatture }: InvoicesConfig,
  count: number,
  isOfApp = false,
): InvoicesError | null {
  // On web pages a type without a payment state accepts no invoice.
  const isLimited = isOfApp || statoPagamento;
  const min = isLimited ? (minNumeroFatture ?? 0) : 0;
  const max = isLimited ? (maxNumeroFatture ?? Infinity) : 0;
  return count > (isOfApp && !max ? Infinity : max) ? { max } : count < min ? { min } : null;
}
