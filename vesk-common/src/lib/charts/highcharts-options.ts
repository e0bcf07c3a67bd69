import type { Options } from 'highcharts';
import { describeChart } from './chart-description';
import { HIGHCHARTS_SPOKEN_TEXTS } from './highcharts-spoken-texts';

/** Default options of every chart. */
export const HIGHCHARTS_DEFAULT_OPTIONS: Options = {
  lang: {
    // By default, dates are written in the language of the page.
    locale: 'it',
    accessibility: HIGHCHARTS_SPOKEN_TEXTS,
    decimalPoint: ',',
    thousandsSep: '.',
    // No "k" for thousands, because Italian doesn't use it.
    numericSymbols: undefined,
    loading: 'I dati sono in caricamento…',
    noData: 'Nessun dato da mostrare',
    rangeSelectorFrom: 'Dal',
    rangeSelectorTo: 'Al',
    rangeSelectorZoom: '',
    rangeSelector: {
      allText: 'Tutto',
      allTitle: 'Mostra tutto',
      monthText: '{count}m',
      monthTitle: 'Mostra {count} {#eq count 1}mese{else}mesi{/eq}',
      yearText: '{count}a',
      yearTitle: 'Mostra {count} {#eq count 1}anno{else}anni{/eq}',
      ytdText: 'Anno',
      ytdTitle: 'Mostra dall’inizio dell’anno',
    },
    resetZoom: 'Annulla zoom',
    resetZoomTitle: 'Mostra tutto il periodo',
    seriesName: 'Serie {add index 1}',
    yAxisTitle: '',
  },
  chart: { style: { fontFamily: '' } },
  credits: { enabled: false },
  // Without this, a line would show averages of several hours instead of the hours.
  plotOptions: { line: { dataGrouping: { enabled: false } } },
  // One tooltip for all series, because a phone has no room for several.
  tooltip: { split: false },
  accessibility: {
    screenReaderSection: {
      axisRangeDateFormat: '%e %B %Y',
      beforeChartFormatter: describeChart,
    },
  },
};
