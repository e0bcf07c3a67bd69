import { addDays, isWeekend } from 'date-fns';

/** Billed months by time band. */
export const electricity = [
  [68, 53, 66],
  [77, 59, 77],
  [95, 70, 95],
  [108, 76, 99],
  [82, 59, 76],
].map(([f1, f2, f3], index) => ({
  competenza: new Date(2025, 9 + index),
  f0: 0,
  f1,
  f2,
  f3,
  fp: 0,
  op: 0,
  tot: f1 + f2 + f3,
}));

export const gas = [1170, 1134, 1032, 867, 651, 396, 120, 241, 510, 750, 945, 1084].map(
  (prelieviSMC, index) => ({
    competenza: new Date(2025, index),
    pcs: 38.5,
    prelieviGJ: prelieviSMC * 0.0385,
    prelieviSMC,
  }),
);

export const prices = [143.1, 150.4, 120.6, 99.9, 93.6, 111.8].map((valore, index) => ({
  data: new Date(2025, index),
  valore,
  descrizione: 'Prezzo medio',
  codUtility: 'EE',
  unitMeasure: '€/MWh',
}));

/** Hourly values of two weeks, higher by day and lower at weekends. */
function twoWeeks(least: number, more: number) {
  return Array.from({ length: 14 }, (_, index) => {
    const day = addDays(new Date(2026, 1, 2), index);
    const hours = Array.from({ length: 24 }, (_, hour) => {
      const daylight = isWeekend(day) ? 0 : Math.max(0, Math.sin(((hour - 7) / 11) * Math.PI));
      return Math.round(least + more * daylight + 2 * Math.sin(hour + index));
    });
    return {
      day,
      measures: hours,
      rea: hours.map((value) => Math.round(value * 0.4)),
      cos: hours.map((value) => 0.98 - value / 800),
    };
  });
}

export const measures = { IT001E48300451: twoWeeks(22, 46), IT001E48300452: twoWeeks(11, 14) };
