import { ChangeDetectionStrategy, Component } from '@angular/core';
import { QorChart } from '@vesk-common-root/public-api';
import { CurvesChart, ElectricityChart, GasChart, IndexChart } from './chart-samples';

@Component({
  selector: 'host-chart-example',
  imports: [QorChart],
  template: `
    <h1>Grafici</h1>
    @for (options of charts; track options) {
      <qor-chart [options]="options" />
    }
    <qor-chart constructorType="stockChart" [options]="curves" />
  `,
  styles: `
    :host {
      display: grid;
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
  protected readonly charts = [
    new ElectricityChart().getOptions(),
    new GasChart().getOptions(),
    new IndexChart().getOptions(),
    Object.assign(new ElectricityChart(), { title: 'Consumi fatturati senza dati', values: [] }).getOptions(),
  ];
  protected readonly curves = new CurvesChart();
}
