/*
 * Checks which rows a search text finds and how a chosen row becomes the selection that the store
 * keeps.
 */
import { SupplyRow, searchSupplies, toSupplySelection } from './supply-row';

/**
 * The site id 70 and the province RE are in each row, so that the searches for "70" and "re" prove
 * that these fields aren't searched.
 */
const row = (idrigaContratto: number, values: Partial<SupplyRow>) =>
  ({ idrigaContratto, idsede: 70, codUtility: 'GAS', provincia: 'RE', ...values }) as SupplyRow;

// Case, accents, commas and extra spaces don't matter, but the words must follow each other: "via
// carpi" finds nothing in "Via Verdi 1 Carpi".
it.each([
  ['', [1, 2, 3]],
  ['verdi', [1, 2]],
  ['VERDI 1 (', [2]],
  ['verdì 1  carpi ', [1]],
  ['via verdi, 1', [1, 2]],
  ['dell’unita,', [3]],
  // The text is searched as a whole, because a single digit is in almost every code.
  ['verdi 5', []],
  ['via carpi', []],
  ['.', [3]],
  ['0518', [1]],
  ['0810 518', [1]],
  ['re', []],
  ['70', []],
])('searching "%s" finds %o', (text, found) => {
  const rows = [
    row(1, { indirizzo: 'Via Verdi 1', localita: 'Carpi', codicePunto: '0810518' }),
    row(2, { indirizzo: 'Via Verdi 1 (scala B)', localita: null }),
    row(3, { indirizzo: "P.za Dell'Unità, 3", codicePunto: null }),
  ];
  expect(searchSupplies(rows, text).map(({ idrigaContratto }) => idrigaContratto)).toEqual(found);
});

it('a selected supply is described by its address and its point code or site id', () => {
  const supply = row(1, { indirizzo: 'Via Verdi 1', codicePunto: '0518' });
  expect(toSupplySelection(supply)).toEqual({
    idRigaContratto: 1,
    idSede: 70,
    codUtility: 'GAS',
    description: 'Via Verdi 1|0518',
  });
  expect(toSupplySelection(supply, true).description).toBe('Via Verdi 1|70');
  // Without an address and a code, only the separator remains.
  expect(toSupplySelection(row(1, { codicePunto: null })).description).toBe('|');
});
