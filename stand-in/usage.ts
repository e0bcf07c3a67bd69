import { monthsFromNow } from './dates.ts';

/** The consumption of a household from January on, in kWh and Smc. Bills, readings, measures and charges use it. */
const HOUSEHOLD = {
  EE: [276, 235, 212, 190, 178, 204, 251, 262, 196, 187, 213, 260],
  GAS: [212, 186, 134, 62, 24, 15, 12, 9, 15, 66, 146, 208],
};

export type CodUtility = keyof typeof HOUSEHOLD;

/** The consumption of a site in the month of this day. Sites differ in size, and years in weather. */
export function used(codUtility: CodUtility, idsede: number, day: string): number {
  const [year, month] = day.split('-').map(Number);
  const size = 1 + (Math.floor((idsede - 7001) / 2) % 50) / 100;
  const weather = 1 + (((5 * year + 3 * month) % 7) - 3) / 40;
  return Math.round(HOUSEHOLD[codUtility][month - 1] * size * weather);
}

/** The consumption of a site in the last `months` whole months. */
export function usedLately(codUtility: CodUtility, idsede: number, months: number): number {
  let sum = 0;
  for (let ago = 1; ago <= months; ago++) {
    sum += used(codUtility, idsede, monthsFromNow(-ago));
  }
  return sum;
}

/** Splits electricity into the time bands F1, F2 and F3. */
export function byBand(total: number): [number, number, number] {
  const [f1, f2] = [Math.round(total * 0.38), Math.round(total * 0.27)];
  return [f1, f2, total - f1 - f2];
}
