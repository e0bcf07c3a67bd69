/*
 * Checks which sites count as supplied at a fixed moment. Each case lays a few changes over a
 * running electricity line and expects its single site to be kept or dropped by `sitesInSupply`.
 * The order of the lines matters, because the first one that has begun and not ended decides.
 */
import { Contratto } from '@vesk-front/contratto/models/contratto';
import { Sede } from '@vesk-front/sede/models/sede';
import { sitesInSupply } from './sites-in-supply';

/**
 * A fixed time keeps the results the same on any day the tests run.
 */
const NOW = new Date(2026, 2, 12, 9);
const YESTERDAY = new Date(2026, 2, 11);
const TOMORROW = new Date(2026, 2, 13);
const LONG_AGO = new Date(2020, 0, 1);

const electricity: Partial<Contratto> = {
  codUtility: 'EE',
  dataInizioValidita: LONG_AGO,
  dataFineValidita: TOMORROW,
};
/**
 * A line belongs to site 1 and has a positive `idrigaContratto` unless a case says otherwise; with
 * 0 the site would not count as supplied.
 */
const toContract = (line: Partial<Contratto>) => ({ idsede: 1, idrigaContratto: 5, ...line }) as Contratto;
const gas: Partial<Contratto> = { ...electricity, codUtility: 'GAS' };

// `dataCessazione` goes before `dataFineValidita`, and the connection day of the meter before the
// first day of the line, whichever is earlier. A line with neither end date is not open. In the
// last case the undated line is passed over; if it counted as begun, its id of 0 would decide and
// the site would drop out.
it.each<[string, Partial<Contratto>[], Partial<Sede>, boolean]>([
  ['a line that runs', [electricity], {}, true],
  ['a line without an end', [{ ...electricity, dataFineValidita: undefined }], {}, false],
  ['no line', [], {}, false],
  ['a line that ended yesterday', [{ ...electricity, dataFineValidita: YESTERDAY }], {}, false],
  [
    'a line that was ended before its day',
    [{ ...electricity, dataCessazione: YESTERDAY, dataFineValidita: TOMORROW }],
    {},
    false,
  ],
  ['a line that begins tomorrow', [{ ...electricity, dataInizioValidita: TOMORROW }], {}, false],
  [
    'a meter that is connected tomorrow',
    [electricity],
    { schedaTecnicaEeToday: { dataAllacciamento: TOMORROW } },
    false,
  ],
  [
    'a gas meter that was connected before its line begins',
    [{ ...gas, dataInizioValidita: TOMORROW }],
    { schedaTecnicaGasToday: { dataAllacciamento: YESTERDAY } },
    true,
  ],
  ['a cancelled line', [{ ...electricity, idstatoRiga: 11 }], {}, false],
  ['a service', [{ ...electricity, codUtility: 'SERV' }], {}, false],
  ['one line that ended and one that runs', [{ ...gas, dataFineValidita: YESTERDAY }, electricity], {}, true],
  ['the line of another site', [{ ...electricity, idsede: 2 }], {}, false],
  [
    'a line without a first day before one that runs',
    [{ ...gas, dataInizioValidita: undefined, idrigaContratto: 0 }, electricity],
    {},
    true,
  ],
])('a site with %s is supplied: %s', (_, lines, site, isSupplied) => {
  const sites: Sede[] = [{ idsede: 1, idanagrafica: 3, ...site }];
  expect(sitesInSupply(sites, lines.map(toContract), NOW)).toEqual(isSupplied ? sites : []);
});

// The flag alone is not enough: in the second row the line has begun, but its id of 0 still rules
// the site out.
it.each([
  [true, 5, 1],
  [true, 0, 0],
  [false, 5, 0],
])(
  'a site whose line has no first day is supplied if such lines count as begun: %s',
  (isUndatedBegun, idrigaContratto, supplied) => {
    const line = toContract({ ...electricity, dataInizioValidita: undefined, idrigaContratto });
    // The sheet is there without a connection day, so the start falls back to the line, which has
    // none either.
    const sites: Sede[] = [{ idsede: 1, idanagrafica: 3, schedaTecnicaEeToday: {} }];
    expect(sitesInSupply(sites, [line], NOW, isUndatedBegun)).toHaveLength(supplied);
  },
);
