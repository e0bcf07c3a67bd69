/*
 * Checks the Italian texts for sites and invoices: error texts for broken limits on sites, and the
 * labels under which a site or an invoice is listed. Parts that are missing must take their
 * separators with them.
 */
import { SitesError } from '@vesk-common/ticketing/utils/sites-rule';
import { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { invoiceLabel, siteLabel, sitesErrorText } from './request-texts';

// A limit of 1 is told without "almeno" or "al massimo". A limit of 0 is still told, because it is
// made a string before empty words are dropped.
it.each<[SitesError, string]>([
  [{ min: 1 }, 'Specificare 1 indirizzo.'],
  [{ min: 3 }, 'Specificare almeno 3 indirizzo.'],
  [{ max: 1 }, 'Specificare 1 indirizzo.'],
  [{ max: 0 }, 'Specificare al massimo 0 indirizzo.'],
  [{ min: 2, idTipoSede: 5 }, 'Specificare almeno 2 Energia.'],
  [{ max: 1, idTipoSede: 6 }, 'Specificare 1.'],
])('error text for sites that break %o: %s', (error, text) => {
  expect(sitesErrorText(error, new Map([[5, 'Energia']]))).toBe(text);
});

it('the label of a site has its address and point codes', () => {
  const site = { idsede: 1, idanagrafica: 1, indirizzo: 'Via Roma 1', localita: 'Lecco', provincia: 'LC' };
  expect(siteLabel(site)).toBe('Via Roma 1 - Lecco (LC)');
  expect(siteLabel({ ...site, localita: null })).toBe('Via Roma 1 - (LC)');
  expect(siteLabel({ ...site, localita: null, provincia: null })).toBe('Via Roma 1');
  // One site may have both an electricity and a gas point; each code follows its utility.
  const sheets = { schedaTecnicaEeToday: { pod: 'IT001' }, schedaTecnicaGasToday: { pdr: '0308' } };
  expect(siteLabel({ ...site, ...sheets })).toBe('Via Roma 1 - Lecco (LC) - EE IT001 - GAS 0308');
});

// An unknown code gives an empty utility, but the dash before it stays.
it.each([
  ['E', 'EE'],
  ['GAS', 'GAS'],
  ['S', 'SERVIZI'],
  ['X', ''],
])('the label of an invoice names its utility: %s is "%s"', (codUtility, utility) => {
  const invoice = { numeroFattura: '12/A', dataEmissione: new Date(2026, 2, 5), importo: 1234.5, codUtility };
  // Months count from 0, so 2 is March. A no-break space stands before the euro sign.
  expect(invoiceLabel(invoice as Fattura)).toBe(`FATT. N°12/A DEL 05/03/26 - 1.234,50\u00a0€ - ${utility}`);
  expect(invoiceLabel({ codUtility } as Fattura)).toBe(`FATT. - ${utility}`);
});
