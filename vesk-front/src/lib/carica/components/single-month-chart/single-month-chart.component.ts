/*
 * Draws one month's consumption as a ring of up to three slices: the excess, the consumption
 * within the charge and the unused rest. The slices were calculated when the month was loaded, and
 * this code only gives them colours and keeps them from going below zero. The site supplies the
 * unit and must be set for a ring to be drawn.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { Options } from 'highcharts';
import { QorChart } from '@vesk-common/charts/chart.component';
import { ValueTextPipe } from '@vesk-common/pipes/value-text.pipe';
import { ServiceSignComponent } from '@vesk-common/service-sign/service-sign.component';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { Sede } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { ConsumoCarica } from '../../models/consumo-carica';

/**
 * The height of the chart in pixels. The spacing is zero and the pie takes the full size, so the
 * ring fills it.
 */
const SIZE = 250;

/** The consumption of a month as a ring, whose full circle is the charge. */
@Component({
  selector: 'zel-single-month-chart, [zel-single-month-chart]',
  imports: [QorChart, ServiceSignComponent, ValueTextPipe],
  templateUrl: './single-month-chart.component.html',
  styleUrl: './single-month-chart.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingleMonthChartComponent {
  readonly sede = input<Sede>();
  readonly consumoCarica = input<ConsumoCarica>();

  private readonly sedi = inject(SediService);
  private readonly palettes = inject(DataColorPaletteService);

  protected readonly isSedeEE = computed(() => this.sedi.isSedeEE(this.sede()));
  protected readonly unitOfMeasurement = computed(() => this.sedi.unitOfMeasurement(this.sede()));
  /**
   * Compares the rounded percentage: 130 of 100 is over, exactly 100 is not. A missing percentage
   * counts as 0.
   */
  protected readonly isOver = computed(() => (this.consumoCarica()?.consumoEffettivoPercentage ?? 0) > 100);
  /**
   * The slices add up to the charge while at most twice the charge was used: 60 of 100 gives 60
   * and 40, and 130 of 100 gives 30 and 70. For 250 of 100 they are 150 and -50; the second is
   * raised to 0, so the excess fills the ring. If charge and consumption are both zero or missing,
   * a single slice of 1 draws a plain full ring.
   */
  protected readonly options = computed((): Options | undefined => {
    const month = this.consumoCarica();
    // Turns a missing palette colour into undefined, which leaves the choice of colour to
    // Highcharts.
    const color = (...place: [string, number, number]) => this.palettes.getSerieColor(...place) ?? undefined;
    // The month is taken apart before it is checked, so the empty object keeps this from throwing
    // when there is none.
    const { consumoSuperiore, totaleConsumo = 0, consumoInferiore } = month ?? {};
    return month && this.sede()
      ? {
          chart: { type: 'pie', height: SIZE, backgroundColor: 'transparent', spacing: [0, 0, 0, 0] },
          // Hidden from screen readers, because the text beside it has the same values.
          accessibility: { enabled: false },
          title: { text: '' },
          tooltip: { enabled: false },
          legend: { enabled: false },
          plotOptions: {
            pie: {
              size: '100%',
              innerSize: '90%',
              borderWidth: 0,
              borderRadius: 0,
              dataLabels: { enabled: false },
              states: { hover: { enabled: false }, inactive: { opacity: 1 } },
            },
          },
          series: [
            {
              type: 'pie',
              name: 'Consumo',
              data:
                month.taglia || month.consumoEffettivo
                  ? [
                      { name: 'Consumo superiore', y: consumoSuperiore, color: color('c', 2, 1) },
                      // Negative if more than twice the charge was used.
                      { name: 'Totale consumo', y: Math.max(0, totaleConsumo), color: color('b', 7, 0) },
                      { name: 'Consumo inferiore', y: consumoInferiore, color: color('b', 7, 6) },
                    ]
                  : [{ y: 1, color: 'var(--mat-sys-surface-variant)' }],
            },
          ],
        }
      : undefined;
  });
}
