import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  NgZone,
  ViewEncapsulation,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import type { Chart, ChartCallbackFunction, Options } from 'highcharts';

const PASS_DELAY = 1;

/** The one place where charts are made, updated and taken away. It loads the charting kit with the first. */
@Component({
  selector: 'qor-chart',
  exportAs: 'qorChart',
  template: '',
  styleUrl: './chart.component.scss',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorChart {
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly cdr = inject(ChangeDetectorRef);
  private readonly injector = inject(Injector);
  private readonly zone = inject(NgZone);

  readonly constructorType = input<'chart' | 'stockChart' | ''>('chart');
  readonly oneToOne = input(false);
  readonly runOutsideChangeDetection = input(true);
  readonly callbackFunction = input<ChartCallbackFunction>();
  readonly options = input<Options>();
  /** What a screen reader calls a chart without a title. */
  readonly label = input<string>();

  /** The kit's own chart, once it is drawn. */
  chart?: Chart;
  private destroyed = false;

  constructor() {
    effect(() => {
      this.options();
      this.label();
      untracked(() => this.redraw());
    });
    inject(DestroyRef).onDestroy(() => {
      this.destroyed = true;
      this.chart?.destroy();
      this.chart = undefined;
    });
  }

  redraw(): void {
    const schedule = () => setTimeout(() => this.draw(), PASS_DELAY);
    if (this.runOutsideChangeDetection()) {
      this.zone.runOutsideAngular(schedule);
    } else {
      schedule();
    }
  }

  /** With the options of this moment, not with those that asked for it. */
  private async draw(): Promise<void> {
    const { HighchartsService } = await import('../../services/highcharts.service');
    if (this.destroyed) {
      return;
    }
    const options = { ...this.options(), ...this.spokenName() };
    if (this.chart) {
      this.chart.update(options, true, this.oneToOne());
    } else {
      const kit = this.injector.get(HighchartsService).instance;
      this.chart = kit[this.constructorType() || 'chart'](this.element, options, this.callbackFunction());
    }
    this.cdr.markForCheck();
  }

  private spokenName(): Options {
    const defaultChartTitle = this.label();
    return defaultChartTitle
      ? { lang: { ...this.options()?.lang, accessibility: { defaultChartTitle } } }
      : {};
  }
}
