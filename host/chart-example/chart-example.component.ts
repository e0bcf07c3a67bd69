import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { QorChart } from '@vesk-common/framework/layout';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import {
  ChartConfigurationConsumiFatturatiEE,
  ChartConfigurationConsumiFatturatiGas,
} from '@vesk-front/consumi-fatturati/components/views/billed-chart';
import { ChartConfigurationGraficiIndici } from '@vesk-front/grafici-indici/components/container/chart-configuration-grafici-indici';
import { DatiCosPhiChartComponent } from '@vesk-front/misure-elettriche/components/cosphi/dati-cosphi-chart.component';
import { DatiCurveChartComponent } from '@vesk-front/misure-elettriche/components/curve/dati-curve-chart.component';
import { electricity, gas, measures, prices } from './chart-samples';

/** The charts of the widgets, with sample data. */
@Component({
  selector: 'host-chart-example',
  imports: [DatiCosPhiChartComponent, DatiCurveChartComponent, QorChart],
  template: `
    <h1>Grafici</h1>
    @for (options of charts; track options) {
      <qor-chart [options]="options" />
    }
    <zel-dati-curve-chart [misureCurve$]="measures" />
    <zel-dati-cosphi-chart [misure$]="measures" [phiSoglie]="[0.9]" />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }

    h1 {
      font: var(--mat-sys-title-large);
    }

    qor-chart {
      padding-block: 16px;
      border-radius: 24px;
      background: var(--mat-sys-surface);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChartExampleComponent {
  private readonly palettes = inject(DataColorPaletteService);

  protected readonly measures = measures;
  protected readonly charts = [
    Object.assign(new ChartConfigurationConsumiFatturatiEE(this.palettes), { values: electricity }),
    Object.assign(new ChartConfigurationConsumiFatturatiGas(this.palettes), { values: gas }),
    Object.assign(
      new ChartConfigurationGraficiIndici(this.palettes, {
        idIndice: 1,
        nomeIndice: 'Prezzo medio',
        minPeriod: 'MM',
      }),
      { values: prices },
    ),
    Object.assign(new ChartConfigurationConsumiFatturatiEE(this.palettes), {
      title: 'Consumi fatturati senza dati',
    }),
  ].map((chart) => chart.getOptions());
}
