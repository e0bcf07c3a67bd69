import type { Options } from 'highcharts';

/** What every chart starts from. Its own options go over these. */
export const HIGHCHARTS_DEFAULT_OPTIONS: Options = {
  lang: {
    decimalPoint: ',',
    thousandsSep: '.',
    loading: 'I dati sono in caricamento…',
    noData: 'Nessun dato da mostrare',
    rangeSelectorFrom: 'Dal',
    rangeSelectorTo: 'Al',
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
  },
  chart: { style: { fontFamily: '' } },
  credits: { enabled: false },
};
