/*
 * Checks how toConsumoCarica splits a month; each row expects excess, consumption in the ring,
 * rest and percentage.
 */
import { toConsumoCarica } from './consumo-carica';

it.each([
  [60, 100, [null, 60, 40, 60]],
  [130, 100, [30, 70, null, 130]],
  [100, 100, [null, 100, null, 100]],
  [250, 100, [150, -50, null, 250]],
  [1, 8, [null, 1, 7, 13]],
  [5, 0, [5, -5, null, null]],
  [null, 100, [null, null, 100, null]],
])('%s used of a charge of %i', (consumoEffettivo, taglia, expected) => {
  const month = toConsumoCarica({
    idSede: 1,
    firstOfTheMonth: new Date(2024, 2, 1),
    consumoEffettivo: consumoEffettivo as number,
    taglia,
  });
  // Date counts months from 0, so 2 is March; the name must start with a capital.
  expect(month.monthName).toBe('Marzo');
  expect([
    month.consumoSuperiore,
    month.totaleConsumo,
    month.consumoInferiore,
    month.consumoEffettivoPercentage,
  ]).toEqual(expected);
});
