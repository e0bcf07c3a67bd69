/*
 * Turns a report into column chart options and, on request, into summary figures. Both are
 * computed from the same list of months, so they change together when a new report comes in. The
 * site supplies the unit and decides whether the figures for time band F1 apply.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { Options } from 'highcharts';
import { QorChart } from '@vesk-common/charts/chart.component';
import { ValueTextPipe } from '@vesk-common/pipes/value-text.pipe';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { Sede } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { ConsumoCarica, ReportConsumiCarica } from '../../models/consumo-carica';

/** Gives null for a missing value, because Highcharts keeps the previous column for NaN. */
const rounded = (value?: number | null) => (typeof value === 'number' ? Math.round(value * 100) / 100 : null);
/**
 * A missing value counts as 0, so 60, null and 40 add up to 100. In the columns a missing value
 * stays null instead and leaves a gap.
 */
const sum = (months: readonly ConsumoCarica[], read: (month: ConsumoCarica) => number) =>
  months.reduce((total, month) => total + (read(month) ?? 0), 0);

/** Charge and consumption of several months as columns. */
@Component({
  selector: 'zel-multiple-months-chart, [zel-multiple-months-chart]',
  imports: [QorChart, ValueTextPipe],
  templateUrl: './multiple-months-chart.component.html',
  styleUrl: './multiple-months-chart.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultipleMonthsChartComponent {
  readonly sede = input<Sede>();
  readonly reportConsumiCarica = input<ReportConsumiCarica>();
  /** True shows totals and the averages of the province. */
  readonly showExtraInfoOnMultipleMonthsChart = input<boolean | null>(false);

  private readonly sedi = inject(SediService);
  private readonly palettes = inject(DataColorPaletteService);

  protected readonly isSedeEE = computed(() => this.sedi.isSedeEE(this.sede()));
  protected readonly unitOfMeasurement = computed(() => this.sedi.unitOfMeasurement(this.sede()));
  /**
   * An empty list stands for a missing report, so the code below has to check only the length.
   */
  protected readonly months = computed(() => this.reportConsumiCarica()?.consumiCarica ?? []);

  /**
   * Undefined without a site or without months, when there is nothing to draw. The categories and
   * both series are mapped from the same list, so the value at a given position belongs to the
   * month at that position.
   */
  protected readonly options = computed((): Options | undefined => {
    const [months, unit] = [this.months(), this.unitOfMeasurement()];
    return this.sede() && months.length
      ? {
          chart: { type: 'column', backgroundColor: 'transparent' },
          title: { text: '' },
          xAxis: { categories: months.map(({ monthName }) => monthName) },
          yAxis: { allowDecimals: false, title: { text: unit } },
          // The usual limit of the width would leave a wide gap between the columns of a month.
          plotOptions: { column: { pointPadding: 0.05, maxPointWidth: undefined } },
          series: [
            {
              type: 'column',
              name: `Carica (${unit})`,
              color: this.palettes.getSerieColor('a', 7, 0) ?? undefined,
              data: months.map(({ taglia }) => rounded(taglia)),
            },
            {
              type: 'column',
              name: `Consumo Effettivo (${unit})`,
              color: this.palettes.getSerieColor('b', 7, 0) ?? undefined,
              data: months.map(({ consumoEffettivo }) => rounded(consumoEffettivo)),
            },
          ],
        }
      : undefined;
  });

  /**
   * With charges of 100 and 100 and consumption of 60 and 130, used is 190 and left is 10. Left
   * turns negative once the months together used more than their charges.
   */
  protected readonly extra = computed(() => {
    const months = this.months();
    // This check has to come before the months are read: taking the first month apart would throw
    // on an empty list, and there would be no last one.
    if (!this.showExtraInfoOnMultipleMonthsChart() || !months.length) {
      return undefined;
    }
    const used = sum(months, ({ consumoEffettivo }) => consumoEffettivo);
    const [{ consumoEffettivoF1, consumoEffettivo }] = months;
    // The empty object is there for the type checker: the months come from this same report, so it
    // exists at this point.
    const { consumoMedioProv: average, consumoF1ProvPerc } = this.reportConsumiCarica() ?? {};
    // The months run from oldest to newest, so the last entry is the latest. It is compared with
    // the provincial average, which is also a monthly value; the total of several months would not
    // be comparable. With an average of 90, a latest month of 130 is above it and one of 90 is
    // not. Without an average the result is false.
    const latest = months[months.length - 1].consumoEffettivo;
    return {
      used,
      left: sum(months, ({ taglia }) => taglia) - used,
      average,
      isAboveAverage: typeof average === 'number' && latest > average,
      f1Share:
        this.isSedeEE() && consumoEffettivoF1 && consumoEffettivo
          ? (consumoEffettivoF1 * 100) / consumoEffettivo
          : null,
      f1ShareOfProvince: this.isSedeEE() ? consumoF1ProvPerc : null,
    };
  });
}
