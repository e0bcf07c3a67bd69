import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { QorChart } from '@vesk-common-root/public-api';
import {
  ChartConfigurationConsumiFatturatiEE,
  ChartConfigurationConsumiFatturatiGas,
  ChartConfigurationGraficiIndici,
  DataColorPaletteService,
  VeskFrontModule,
} from '@vesk-front-root/public-api';
import { electricity, gas, measures, prices } from './chart-samples';

/** The charts of the widgets, with sample data. */
@Component({
  selector: 'host-chart-example',
  imports: [QorChart, VeskFrontModule],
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
