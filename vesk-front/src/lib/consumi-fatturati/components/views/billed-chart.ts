import { ChartBuilder, ChartType, HcSerie } from '@vesk-common/charts';
import { VALUES } from '@vesk-common/pipes';
import { bandColors } from '@vesk-front/charts/band-colors';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { ConsumoFatturatoEE, ConsumoFatturatoGas } from '../../models/consumi';

const monthName = ({ competenza }: { competenza: Date }) => VALUES.month.transform(competenza);

/** A column for each month, divided by time bands, and a line for the total. */
export class ChartConfigurationConsumiFatturatiEE extends ChartBuilder<ConsumoFatturatoEE> {
  override type = ChartType.StackedColumn;
  override title = 'Consumi fatturati energia elettrica (kWh)';
  override columnLabel = monthName;

  constructor(palettes: DataColorPaletteService) {
    super();
    const band = (prop: keyof ConsumoFatturatoEE & string, name: string): HcSerie<ConsumoFatturatoEE> => ({
      type: 'column',
      prop,
      name: `${name} (kWh)`,
      color: bandColors(palettes, name).active,
    });
    this.series = [
      band('f0', 'F0'),
      band('f1', 'F1'),
      band('f2', 'F2'),
      band('f3', 'F3'),
      band('fp', 'Peak'),
      band('op', 'Off Peak'),
      {
        type: 'spline',
        prop: 'tot',
        name: 'Totale (kWh)',
        color: palettes.getSerieColor('c', 1, 0) ?? undefined,
        zIndex: 1,
        marker: { fillColor: 'lightgrey' },
      },
    ];
  }
}

/** Columns side by side. Only the last series is visible at first. */
export class ChartConfigurationConsumiFatturatiGas extends ChartBuilder<ConsumoFatturatoGas> {
  override type = ChartType.BasicColumn;
  override title = 'Consumi fatturati gas';
  override columnLabel = monthName;

  constructor(palettes: DataColorPaletteService) {
    super();
    const column = (
      prop: keyof ConsumoFatturatoGas & string,
      name: string,
      palette: string,
      visible: boolean,
    ): HcSerie<ConsumoFatturatoGas> => ({
      type: 'column',
      prop,
      name,
      color: palettes.getSerieColor(palette, 1, 0) ?? undefined,
      visible,
    });
    this.series = [
      column('pcs', 'PCS', 'a', false),
      column('prelieviGJ', 'Prelievi GJ', 'b', false),
      column('prelieviSMC', 'Prelievi Smc', 'c', true),
    ];
  }
}
