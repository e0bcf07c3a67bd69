import { SERVICE_TEXTS } from '@vesk-common/enums/fornitura/utility';
import { VALUES } from '@vesk-common/pipes/values';
import { SitesError } from '@vesk-common/ticketing/utils/sites-rule';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import type { Sede } from '@vesk-front/sede/models/sede';
import { InvoicesError } from './invoices-rule';

/** The codes of the points of a site, each with its utility, because light and gas may have the same address. */
export function sitePoints({ schedaTecnicaEeToday, schedaTecnicaGasToday }: Sede): string[] {
  const { pod } = schedaTecnicaEeToday ?? {};
  const { pdr } = schedaTecnicaGasToday ?? {};
  return [pod && `EE ${pod}`, pdr && `GAS ${pdr}`].filter((point) => !!point) as string[];
}

/** The address of a site and the codes of its points. */
export function siteLabel(site: Sede): string {
  const { indirizzo, localita, provincia } = site;
  const place = [localita, provincia && `(${provincia})`].filter(Boolean).join(' ');
  return [indirizzo, place, ...sitePoints(site)].filter(Boolean).join(' - ');
}

export function invoiceLabel({ numeroFattura, dataEmissione, importo, codUtility }: Fattura): string {
  const day = VALUES.date.transform(dataEmissione);
  const title = ['FATT.', numeroFattura && `N°${numeroFattura}`, day && `DEL ${day}`]
    .filter(Boolean)
    .join(' ');
  const utility = SERVICE_TEXTS[codUtility ?? ''] ?? '';
  return `${[title, VALUES.money.transform(importo)].filter(Boolean).join(' - ')} - ${utility}`;
}

/** `typeNames` are the names of the site types, by id. */
export function sitesErrorText(
  { min, max, idTipoSede }: SitesError,
  typeNames: ReadonlyMap<number, string>,
): string {
  const limit = min ?? max;
  const side = min === undefined ? 'al massimo' : 'almeno';
  const what = idTipoSede === undefined ? 'indirizzo' : typeNames.get(idTipoSede);
  const words = ['Specificare', limit === 1 ? '' : side, String(limit), what];
  return `${words.filter(Boolean).join(' ')}.`;
}

export function invoicesErrorText({ min, max }: InvoicesError): string {
  const count = min || max;
  return count
    ? `Specificare ${min ? 'almeno' : 'al massimo'} ${count} ${count === 1 ? 'fattura' : 'fatture'}.`
    : 'Una o più fatture selezionate non sono valide.';
}
