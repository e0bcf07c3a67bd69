/*
 * Checks how the registers of an electricity reading become totals for a table row and labelled
 * lines for the details. Both functions are pure, so plain objects with a few registers are
 * enough.
 */
import { LetturaEnergia } from '@vesk-front/sede/models/letture';
import { getDettaglioLetture, toLetturaEnergiaRow } from './letture-energia';

/**
 * The cast lets a case name only the registers it is about; the others are undefined.
 */
const lettura = (registers: object) => registers as LetturaEnergia;

it('adds up the registers of each kind, also if some are missing', () => {
  const row = toLetturaEnergiaRow(
    lettura({ letturaAttivaF1: 1.5, letturaAttivaF3: null, letturaAttivaF4: 2, letturaPotenzaF2: 3 }),
  );
  // Null and absent registers count as 0: active energy is 1.5 + 0 + 0 + 2.
  expect(row).toMatchObject({ attiva: 3.5, reattiva: 0, potenza: 3 });
});

// With bands, the F1 register alone decides whether a line is kept: the reactive line goes because
// its F1 is 0.
it.each([
  ['one band', true, { letturaAttivaF4: 12 }, ['Attiva: 12', 'Reattiva: ', 'Potenza: ']],
  [
    'three bands',
    false,
    {
      letturaAttivaF1: 1,
      letturaAttivaF2: 2,
      letturaReattivaF1: 0,
      letturaReattivaF2: 9,
      letturaPotenzaF1: 4,
    },
    ['Attiva F1: 1, Attiva F2: 2, Attiva F3: ', 'Potenza F1: 4, Potenza F2: , Potenza F3: '],
  ],
])('lists the registers of a meter with %s', (_what, isSingleBand, registers, lines) => {
  const details = getDettaglioLetture(lettura(registers), isSingleBand);
  expect(
    details.map((line) => line.map(({ label, value }) => `${label}: ${value ?? ''}`).join(', ')),
  ).toEqual(lines);
});
