import type { Options } from 'highcharts';

const VALUES = (count: string) => `{${count}} {#eq ${count} 1}valore{else}valori{/eq}`;
const SERIES = `{series.name}, ${VALUES('series.points.length')}.`;

/** What a screen reader says of charts of the kinds that the app draws. */
export const HIGHCHARTS_SPOKEN_TEXTS: NonNullable<Options['lang']>['accessibility'] = {
  defaultChartTitle: 'Grafico',
  chartContainerLabel: '{title}. Grafico interattivo.',
  svgContainerLabel: 'Grafico interattivo',
  thousandsSep: '.',
  screenReaderSection: { endOfChartMarker: 'Fine del grafico interattivo.' },
  legend: {
    legendLabel: 'Legenda: {legendTitle}',
    legendLabelNoTitle: 'Legenda, {chartTitle}',
    legendItem: 'Mostra {itemName}',
  },
  zoom: { resetZoomButton: 'Annulla zoom' },
  rangeSelector: {
    dropdownLabel: 'Periodo',
    minInputLabel: 'Dal',
    maxInputLabel: 'Al',
    clickButtonAnnouncement: 'Periodo mostrato: {axisRangeDescription}',
  },
  navigator: {
    groupLabel: 'Periodo',
    handleLabel: '{#eq handleIx 0}Inizio, percentuale{else}Fine, percentuale{/eq}',
  },
  chartTypes: {
    emptyChart: 'Grafico vuoto',
    combinationChart: 'Grafico combinato con {numSeries} serie.',
    defaultSingle: `Grafico con ${VALUES('numPoints')}.`,
    defaultMultiple: 'Grafico con {numSeries} serie.',
    columnSingle: `Grafico a colonne con ${VALUES('numPoints')}.`,
    columnMultiple: 'Grafico a colonne con {numSeries} serie.',
    lineSingle: `Grafico a linee con ${VALUES('numPoints')}.`,
    lineMultiple: 'Grafico a linee con {numSeries} linee.',
    splineSingle: `Grafico a linee con ${VALUES('numPoints')}.`,
    splineMultiple: 'Grafico a linee con {numSeries} linee.',
    pieSingle: `Grafico ad anello con ${VALUES('numPoints')}.`,
  },
  axis: {
    xAxisDescriptionSingular: 'Asse orizzontale: {names[0]}. {ranges[0]}',
    xAxisDescriptionPlural: 'Assi orizzontali: {#each names}{#unless @first}, {/unless}{this}{/each}.',
    yAxisDescriptionSingular: 'Asse verticale: {names[0]}. {ranges[0]}',
    yAxisDescriptionPlural: 'Assi verticali: {#each names}{#unless @first}, {/unless}{this}{/each}.',
    timeRangeDays: 'Periodo di {range} giorni.',
    timeRangeHours: 'Periodo di {range} ore.',
    timeRangeMinutes: 'Periodo di {range} minuti.',
    timeRangeSeconds: 'Periodo di {range} secondi.',
    rangeFromTo: 'Da {numero rangeFrom} a {numero rangeTo}.',
    rangeCategories: 'Voci: {numCategories}.',
    defaultAxisNames: { categories: 'categorie', time: 'tempo', values: 'valori' },
  },
  series: {
    summary: Object.fromEntries(
      ['default', 'column', 'line', 'spline', 'pie'].flatMap((kind) => [
        [kind, SERIES],
        [`${kind}Combination`, SERIES],
      ]),
    ),
    xAxisDescription: 'Asse orizzontale, {name}',
    yAxisDescription: 'Asse verticale, {name}',
    nullPointValue: 'Nessun valore',
  },
};
