import { ChartBuilder, ChartType, HcSerie, HighchartOptions } from './index';

interface Month {
  name: string;
  f1?: number;
  total: number;
}

const series: HcSerie<Month>[] = [
  { type: 'column', prop: 'f1', name: 'F1 (kWh)', color: 'red', visible: false },
  { type: 'spline', prop: 'total', name: 'Totale (kWh)', zIndex: 1, marker: { fillColor: 'lightgrey' } },
];
const january = { name: 'gennaio', f1: 40, total: 100 };
const february = { name: 'febbraio', total: 80 };

function chart(settings: Partial<ChartBuilder<Month>> = {}) {
  const defaults = { type: ChartType.StackedColumn, title: 'Consumi', series };
  return Object.assign(new ChartBuilder<Month>(), defaults, settings);
}

/** The points of each series, and the names below them. */
const drawn = ({ series, xAxis }: HighchartOptions<Month>) => [
  series?.map((serie) => (serie as { data?: unknown }).data),
  xAxis?.categories,
];

it('a chart fills its series and categories from records at each call', () => {
  const builder = chart({ columnLabel: ({ name }) => name });
  const empty = builder.getOptions();
  builder.values = [january, february];
  const filled = builder.getOptions();
  expect(drawn(empty)).toEqual([[[], []], []]);
  expect(drawn(filled)).toEqual([
    [
      [40, null],
      [100, 80],
    ],
    ['gennaio', 'febbraio'],
  ]);
  expect(filled.series).toMatchObject([
    { type: 'column', name: 'F1 (kWh)', color: 'red', visible: false, marker: {} },
    { type: 'spline', name: 'Totale (kWh)', zIndex: 1, marker: { fillColor: 'lightgrey' } },
  ]);

  builder.columnLabel = 'mese';
  expect(drawn(builder.getOptions())[1]).toEqual(['mese', 'mese']);
});

it.each([
  [ChartType.StackedColumn, 'normal', false],
  [ChartType.BasicColumn, undefined, true],
])('has a preset for columns: %s', (type, stacking, shared) => {
  const { plotOptions, tooltip, title, xAxis, yAxis } = chart({
    type,
    xAxisTitle: 'Mesi',
    yAxisTitle: null,
  }).getOptions();
  expect([plotOptions?.column?.stacking, tooltip?.shared]).toEqual([stacking, shared]);
  expect([title, xAxis?.title, yAxis]).toEqual([
    { text: 'Consumi' },
    { text: 'Mesi' },
    { softMin: 0, title: { text: '' } },
  ]);
});

it('a bar chart has no preset', () => {
  expect(() => chart({ type: ChartType.StackedBar }).getOptions()).toThrow('StackedBar');
});
