import { Samples } from './sample';

const electricity = { idsede: 7001, schedaTecnicaEeToday: { pod: 'IT001E48271635' } };
const month = (monthName: string, consumoEffettivo: number, taglia = 250) => ({
  monthName,
  consumoEffettivo,
  taglia,
  consumoEffettivoF1: consumoEffettivo * 0.4,
  consumoSuperiore: consumoEffettivo > taglia ? consumoEffettivo - taglia : null,
  totaleConsumo: consumoEffettivo > taglia ? 2 * taglia - consumoEffettivo : consumoEffettivo,
  consumoInferiore: taglia > consumoEffettivo ? taglia - consumoEffettivo : null,
  consumoEffettivoPercentage: Math.round((100 * consumoEffettivo) / taglia),
});

export const carica: Samples = {
  'zel-consumo-carica': { inputs: { monthsNumber: 6, showExtraInfoOnMultipleMonthsChart: true } },
  'zel-single-month-chart': { inputs: { sede: electricity, consumoCarica: month('Marzo', 212) } },
  'zel-multiple-months-chart': {
    inputs: {
      sede: electricity,
      reportConsumiCarica: {
        consumoMedioProv: 210,
        consumoF1ProvPerc: 34,
        consumiCarica: [month('Gennaio', 283), month('Febbraio', 217), month('Marzo', 212)],
      },
      showExtraInfoOnMultipleMonthsChart: true,
    },
  },
};
