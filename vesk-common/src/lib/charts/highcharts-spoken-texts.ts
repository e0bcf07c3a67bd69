import type { Options } from 'highcharts';

const SERIES = '{series.name}, {series.points.length} {#eq series.points.length 1}valore{else}valori{/eq}.';

/** Italian texts for screen readers, for the kinds of charts that the app draws. */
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
  axis: {
    rangeFromTo: 'Da {rangeFrom} a {rangeTo}.',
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
