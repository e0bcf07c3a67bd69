import { LetturaEnergia } from '@vesk-front/sede/models/letture';

type Grandezza = 'Attiva' | 'Reattiva' | 'Potenza';

/** A reading with its totals over all time bands. */
export interface LetturaEnergiaRow extends LetturaEnergia {
  attiva: number;
  reattiva: number;
  potenza: number;
}

export function toLetturaEnergiaRow(lettura: LetturaEnergia): LetturaEnergiaRow {
  const sum = (grandezza: Grandezza) =>
    ([1, 2, 3, 4] as const).reduce(
      (total, fascia) => total + (lettura[`lettura${grandezza}F${fascia}`] ?? 0),
      0,
    );
  return { ...lettura, attiva: sum('Attiva'), reattiva: sum('Reattiva'), potenza: sum('Potenza') };
}

interface Registro {
  label: string;
  value: number | null;
}

/**
 * The registers of a reading, a line for each kind of energy. If the meter has time bands, kinds without values are
 * left out.
 */
export function getDettaglioLetture(lettura: LetturaEnergia, isSingleBand: boolean): Registro[][] {
  const line = (grandezza: Grandezza): Registro[] =>
    isSingleBand
      ? [{ label: grandezza, value: lettura[`lettura${grandezza}F4`] }]
      : ([1, 2, 3] as const).map((fascia) => ({
          label: `${grandezza} F${fascia}`,
          value: lettura[`lettura${grandezza}F${fascia}`],
        }));
  return [
    line('Attiva'),
    ...(['Reattiva', 'Potenza'] as const).map(line).filter(([first]) => isSingleBand || first.value),
  ];
}
