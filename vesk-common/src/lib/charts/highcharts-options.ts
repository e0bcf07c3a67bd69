import type { Options } from 'highcharts';
import { describeChart } from './chart-description';
import { HIGHCHARTS_SPOKEN_TEXTS } from './highcharts-spoken-texts';

/** What every chart starts from. Its own options go over these. */
export const HIGHCHARTS_DEFAULT_OPTIONS: Options = {
  lang: {
    accessibility: HIGHCHARTS_SPOKEN_TEXTS,
    decimalPoint: ',',
    thousandsSep: '.',
    // Thousands are written out: "k" is no Italian unit.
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
    weekdays: ['domenica', 'lunedì', 'martedì', 'mercoledì', 'giovedì', 'venerdì', 'sabato'],
    months: [
      'gennaio',
      'febbraio',
      'marzo',
      'aprile',
      'maggio',
      'giugno',
      'luglio',
      'agosto',
      'settembre',
      'ottobre',
      'novembre',
      'dicembre',
    ],
    shortMonths: ['gen', 'feb', 'mar', 'apr', 'mag', 'giu', 'lug', 'ago', 'set', 'ott', 'nov', 'dic'],
    seriesName: 'Serie {add index 1}',
    yAxisTitle: '',
  },
  chart: { style: { fontFamily: '' } },
  credits: { enabled: false },
  // Lines show every value that a pixel can: the average of some hours is not what a line through them says.
  plotOptions: { line: { dataGrouping: { enabled: false } } },
  // Several beside each other have no room on a phone.
  tooltip: { split: false },
  accessibility: {
    screenReaderSection: {
      axisRangeDateFormat: '%e %B %Y',
      beforeChartFormatter: describeChart,
    },
  },
};
