/*
 * Prepares the chart of one index from its configuration. The length of the period decides how
 * dates are written, and the table of the same index uses `periodFormat` too, so both show them
 * alike.
 */
import { ChartBuilder, ChartType } from '@vesk-common/charts';
import {
  ConsumiIndiciConfig,
  ConsumiIndiciValore,
} from '@vesk-common/grafici-indici/services/grafici-indici.service';
import { VALUES, VeskFormatter } from '@vesk-common/pipes';
import { dateFormat } from '@vesk-common/pipes/values';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';

/** The format for the dates of an index. */
export function periodFormat(minPeriod: ConsumiIndiciConfig['minPeriod']): VeskFormatter {
  // Hourly values need the time as well, and monthly ones are written as a month. Anything else,
  // also a missing period, falls back to the date.
  switch (minPeriod) {
    case 'hh':
      return dateFormat('dd/MM/yy, HH:mm');
    case 'MM':
      return VALUES.month;
    default:
      return VALUES.date;
  }
}

/** Draws an index as a line. */
export class ChartConfigurationGraficiIndici extends ChartBuilder<ConsumiIndiciValore> {
  /**
   * Applies to the chart as a whole; the series below asks for a line itself.
   */
  override type = ChartType.BasicColumn;
  override title = '';

  constructor(palettes: DataColorPaletteService, { nomeIndice, minPeriod }: ConsumiIndiciConfig) {
    super();
    const format = periodFormat(minPeriod);
    this.columnLabel = ({ data }) => format.transform(data);
    this.series = [
      {
        type: 'line',
        prop: 'valore',
        name: nomeIndice ?? '',
        color: palettes.getSerieColor('a', 1, 0) ?? undefined,
        marker: { fillColor: 'lightgrey' },
      },
    ];
  }
}
