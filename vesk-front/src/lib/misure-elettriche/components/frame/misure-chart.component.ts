import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatCard } from '@angular/material/card';
import type { Options } from 'highcharts';
import { QorChart } from '@vesk-common/charts/chart.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { LoadedValue } from '@vesk-common/loading/follow-selection';

/** A chart of measures, or its loading state. */
@Component({
  selector: 'zel-misure-chart',
  imports: [LoadStateComponent, MatCard, QorChart],
  template: `
    <mat-card>
      @if (of().isLoading() || of().hasFailed()) {
        <zel-load-state [style.min-height.rem]="height()" [of]="of()" />
      } @else {
        <qor-chart
          [constructorType]="constructorType()"
          [label]="label()"
          [oneToOne]="true"
          [options]="options()"
          (keyup.enter)="leaveBox($event)"
        />
      }
    </mat-card>
  `,
  styles: `
    mat-card {
      padding-block: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MisureChartComponent {
  readonly of = input.required<LoadedValue<unknown>>();
  readonly options = input.required<Options>();
  /** The name for screen readers, if the chart has no title. */
  readonly label = input<string>();
  readonly constructorType = input<'chart' | 'stockChart'>('stockChart');

  /** The height of the chart, so that nothing moves when it appears. */
  protected readonly height = computed(() => Number(this.options().chart!.height) / 16);

  /** Leaves a date box on Enter, so that it shows the current range and not an invalid text. */
  protected leaveBox({ target }: Event): void {
    if (target instanceof HTMLInputElement) {
      target.blur();
    }
  }
}
