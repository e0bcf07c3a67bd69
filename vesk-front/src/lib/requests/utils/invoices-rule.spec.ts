/*
 * Checks which request types deal with invoices, and which number of invoices each accepts. The
 * limits differ between web pages and the app, so each has its own table; the web table also runs
 * the error through `invoicesErrorText`.
 */
import { checkInvoices, isAboutInvoices } from './invoices-rule';
import { invoicesErrorText } from './request-texts';

type Config = Parameters<typeof checkInvoices>[0];

// Zero and null count as not set, so only a positive limit or a payment state makes the answer
// true.
it.each<[Config, boolean]>([
  [{}, false],
  [{ statoPagamento: 0, minNumeroFatture: 0, maxNumeroFatture: null }, false],
  [{ statoPagamento: 2 }, true],
  [{ maxNumeroFatture: 1 }, true],
  [{ minNumeroFatture: 1 }, true],
])('a type with %o is about invoices: %s', (config, isSo) => {
  expect(isAboutInvoices(config)).toBe(isSo);
});

// Without a payment state both limits become 0: one invoice is refused despite a maximum of 5, and
// none is accepted despite a minimum of 5.
it.each<[Config, number, string | null]>([
  [{ statoPagamento: 3, minNumeroFatture: 1, maxNumeroFatture: 2 }, 1, null],
  [{ statoPagamento: 3, maxNumeroFatture: 1 }, 2, 'Specificare al massimo 1 fattura.'],
  [{ statoPagamento: 3, minNumeroFatture: 2 }, 1, 'Specificare almeno 2 fatture.'],
  [{ statoPagamento: 3, maxNumeroFatture: 0 }, 1, 'Una o più fatture selezionate non sono valide.'],
  [{ maxNumeroFatture: 5 }, 1, 'Una o più fatture selezionate non sono valide.'],
  [{ minNumeroFatture: 5 }, 0, null],
])('under %o, %d invoices: %s', (config, count, text) => {
  const error = checkInvoices(config, count);
  expect(error && invoicesErrorText(error)).toBe(text);
});

// With 2 invoices, a minimum of 3 and a maximum of 1 are both broken; the maximum is tested first.
it.each<[Config, number, object | null]>([
  [{}, 0, null],
  [{ maxNumeroFatture: 0 }, 3, null],
  [{ minNumeroFatture: 1 }, 0, { min: 1 }],
  [{ minNumeroFatture: 3, maxNumeroFatture: 1 }, 2, { max: 1 }],
])('in the app, under %o, %d invoices: %o', (config, count, error) => {
  expect(checkInvoices(config, count, true)).toEqual(error);
});
