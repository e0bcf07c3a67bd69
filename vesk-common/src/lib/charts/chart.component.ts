import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  NgZone,
  ViewEncapsulation,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { Loaded } from '@vesk-common/loading/loaded';
import type { Chart, ChartCallbackFunction, Options } from 'highcharts';
import { markSeries } from './chart-marks';

const PASS_DELAY = 1;

/** A chart with members that the types of Highcharts lack. `noDataLabel` is the text of a chart without data. */
type DrawnChart = Chart & { noDataLabel?: { hide(): void }; hideNoData(): void };

/** Draws, updates and removes a Highcharts chart. The first chart of a page loads Highcharts. */
@Component({
  selector: 'qor-chart',
  exportAs: 'qorChart',
  imports: [LoadStateComponent],
  template: `
    @if (isLoading() || hasFailed()) {
      <zel-load-state [of]="this" />
    }
  `,
  styleUrl: './chart.component.scss',
  host: {
    '[style.height.rem]': 'height()',
    // The elements that a browser adds for a translation are invisible in SVG.
    translate: 'no',
  },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorChart implements Loaded {
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly cdr = inject(ChangeDetectorRef);
  private readonly injector = inject(Injector);
  private readonly zone = inject(NgZone);

  readonly constructorType = input<'chart' | 'stockChart' | ''>('chart');
  readonly oneToOne = input(false);
  readonly runOutsideChangeDetection = input(true);
  readonly callbackFunction = input<ChartCallbackFunction>();
  readonly options = input<Options>();
  /** The name for screen readers if the chart has no title. */
  readonly label = input<string>();

  /** The chart's own height, reserved before Highcharts is loaded. In `rem`, because larger letters need more room. */
  protected readonly height = computed(() => {
    const height = this.options()?.chart?.height;
    return height ? Number(height) / 16 : null;
  });

  /** Concerns the script of Highcharts, not the chart's data. */
  readonly isLoading = signal(true);
  readonly hasFailed = signal(false);

  /** Undefined until the chart is drawn. */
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

  reload(): void {
    this.isLoading.set(true);
    this.hasFailed.set(false);
    this.redraw();
  }

  redraw(): void {
    const schedule = () => setTimeout(() => this.draw(), PASS_DELAY);
    if (this.runOutsideChangeDetection()) {
      this.zone.runOutsideAngular(schedule);
    } else {
      schedule();
    }
  }

  /** Draws the current options, which may have changed since `redraw` was called. */
  private async draw(): Promise<void> {
    const constructorType = this.constructorType() || 'chart';
    const kitModule = await Promise.all([
      import('./highcharts.service'),
      constructorType === 'stockChart' && import('./stock-charts'),
    ]).then(
      ([module]) => module,
      () => null,
    );
    this.isLoading.set(false);
    this.hasFailed.set(!kitModule);
    if (this.destroyed || !kitModule) {
      return;
    }
    const options = { ...markSeries(this.options() ?? {}), ...this.spokenName() };
    if (options.chart) {
      // Null takes the height of the element.
      options.chart = { ...options.chart, height: null };
    }
    // A new chart replaces one that has no series or gets no options, because an update would change no series.
    if (this.chart?.series.length && this.options()) {
      // Highcharts writes the text of a chart without data only when it shows the text anew.
      (this.chart as DrawnChart).hideNoData();
      this.chart.update(options, true, this.oneToOne());
    } else {
      const kit = this.injector.get(kitModule.HighchartsService).instance;
      const callback = this.callbackFunction();
      // The callback needs a chart that has its data.
      const isLong = constructorType === 'stockChart' && !callback && hasPoints(options);
      this.chart = kit[constructorType](this.element, isLong ? frameOf(options) : options, callback);
      if (isLong) {
        // The chart gets its data at once, so it doesn't say that they are missing.
        (this.chart as DrawnChart).noDataLabel?.hide();
        this.redraw();
      }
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

/** The chart without its data. Axes and legend of long charts take as long as the data: each gets a task of its own. */
function frameOf(options: Options): Options {
  return {
    ...options,
    series: options.series?.map((series) => ({ ...series, data: [] })) as Options['series'],
  };
}

const hasPoints = ({ series = [] }: Options) =>
  series.some((line) => 'data' in line && Boolean(line.data?.length));
