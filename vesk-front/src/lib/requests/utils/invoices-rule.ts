import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';

/** Too few or too many invoices; a `max` of 0 where none may be chosen. */
export interface InvoicesError {
  min?: number;
  max?: number;
}

type InvoicesConfig = Pick<MotiviReclamoConfig, 'statoPagamento' | 'minNumeroFatture' | 'maxNumeroFatture'>;

/** Some request types are about invoices, and then never about sites. */
export function isAboutInvoices(config: InvoicesConfig): boolean {
  const { statoPagamento, minNumeroFatture, maxNumeroFatture } = config;
  return Boolean(statoPagamento) || (maxNumeroFatture ?? 0) > 0 || (minNumeroFatture ?? 0) > 0;
}

export function isAboutSites(config: MotiviReclamoConfig): boolean {
  return config.maxNumeroSedi !== 0 && !isAboutInvoices(config);
}

/** On web pages a largest number of 0 allows none, while the app's own requests read it as no limit. */
export function checkInvoices(
  { statoPagamento, minNumeroFatture, maxNumeroFatture }: InvoicesConfig,
  count: number,
  isOfApp = false,
): InvoicesError | null {
  // On web pages no invoice fits without a payment state, whatever the limits say.
  const isLimited = isOfApp || statoPagamento;
  const min = isLimited ? (minNumeroFatture ?? 0) : 0;
  const max = isLimited ? (maxNumeroFatture ?? Infinity) : 0;
  return count > (isOfApp && !max ? Infinity : max) ? { max } : count < min ? { min } : null;
}
