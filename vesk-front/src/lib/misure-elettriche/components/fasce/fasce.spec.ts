import type { SeriesColumnOptions } from 'highcharts';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { DatiFasceMese } from '../../models/misure';
import { ChartConfigurationAdvFasce } from './dati-fasce-chart.component';
import { periodsOf } from './periodo-fascia';

const month = (index: number, idTipoFascia?: number | null): DatiFasceMese => ({
  month: new Date(2024, index),
  idTipoFascia,
  att: [10, 6, 4],
  rea: [5, 3, 2],
  potMax: 20 + index,
});
const months = (...types: (number | null | undefined)[]) => types.map((type, index) => month(index, type));

it.each([
  [months(1, 1, 2, 2, 1), ['1: 0-1', '2: 2-3', '1: 4-4']],
  [months(null, 1, 1, undefined, 1), ['1: 1-2', '1: 4-4']],
  [months(null, null), []],
])('groups months with the same time bands', (given, expected) => {
  const periods = periodsOf(given).map(
    ({ idTipoFascia, startMonth, stopMonth, misure }) =>
      `${idTipoFascia}: ${startMonth.getMonth()}-${stopMonth.getMonth()}${misure.length === stopMonth.getMonth() - startMonth.getMonth() + 1 ? '' : '!'}`,
  );
  expect(periods).toEqual(expected);
});

it('draws active and reactive energy of each band, and gaps for months with other bands', () => {
  const palettes = {
    getSerieColor: (...place: unknown[]) => place.join(' '),
  } as unknown as DataColorPaletteService;
  const types = [
    { idTipoFascia: 1, descrizione: 'Due fasce', serie: ['Totale', 'F1', 'F2'] },
    { idTipoFascia: 2, descrizione: 'Una fascia', serie: ['Totale', '', 'F0'] },
  ];
  const { series } = new ChartConfigurationAdvFasce(palettes, types, { POD: months(1, 2, 3, null) });
  // In place of a series without an id, Highcharts may draw another one.
  expect(series.filter(({ id }) => !id)).toEqual([]);
  const drawn = (series as SeriesColumnOptions[]).map(({ name, color, legendIndex, data }) => [
    name,
    color,
    legendIndex,
    (data as [number, number | null][]).map(([, value]) => value),
  ]);
  expect(drawn).toEqual([
    ['F1 (kWh)', 'a 4 1', 0, [6, null, null, null]],
    ['Reattiva F1 (kVarh)', 'b 4 2', 2, [3, null, null, null]],
    ['F2 (kWh)', 'a 4 2', 1, [4, null, null, null]],
    ['Reattiva F2 (kVarh)', 'b 4 1', 3, [2, null, null, null]],
    ['F0 (kWh)', 'a 4 0', 0, [null, 4, null, null]],
    ['Reattiva F0 (kVarh)', 'b 4 3', 1, [null, 2, null, null]],
    ['Potenza massima (kW)', 'c 1 0', 6, [20, 21, 22, 23]],
  ]);
});
