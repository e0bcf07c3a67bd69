import { ChartBuilder, ChartType, HcSerie } from '@vesk-common/charts';
import { VALUES } from '@vesk-common/pipes';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { ConsumoFatturatoEE, ConsumoFatturatoGas } from '../../models/consumi';

const monthName = ({ competenza }: { competenza: Date }) => VALUES.month.transform(competenza);

/** Time bands in one column a month, with their sum as a line. */
export class ChartConfigurationConsumiFatturatiEE extends ChartBuilder<ConsumoFatturatoEE> {
  override type = ChartType.StackedColumn;
  override title = 'Consumi fatturati energia elettrica (kWh)';
  override columnLabel = monthName;

  constructor(palettes: DataColorPaletteService) {
    super();
    const column = (
      prop: keyof ConsumoFatturatoEE & string,
      name: string,
      ...color: [string, number, number]
    ): HcSerie<ConsumoFatturatoEE> => ({
      type: 'column',
      prop,
      name: `${name} (kWh)`,
      color: palettes.getSerieColor(...color) ?? undefined,
    });
    this.series = [
      column('f0', 'F0', 'a', 4, 0),
      column('f1', 'F1', 'a', 4, 1),
      column('f2', 'F2', 'a', 4, 2),
      column('f3', 'F3', 'a', 4, 3),
      column('fp', 'Peak', 'b', 2, 0),
      column('op', 'Off Peak', 'b', 2, 1),
      {
        ...column('tot', 'Totale', 'c', 1, 0),
        type: 'spline',
        zIndex: 1,
        marker: { fillColor: 'lightgrey' },
      },
    ];
  }
}

/** Columns side by side, of which the first two wait in the legend. */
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
