/*
 * Draws a stacked column chart of random values for three time bands, with a line for their sum.
 * Two date pickers offer only the first and the last days of months. Each change of a date builds
 * a new DemoChart and puts its options into a signal, which updates the chart under OnPush.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCardModule } from '@angular/material/card';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { ITALIAN_DATES } from '@qor/dates/italian-dates';
import { ChartBuilder, ChartType, HcSerie } from '@vesk-common/charts';
import { QorChart } from '@vesk-common/charts/chart.component';

const MONTHS = 12;
const MAX_VALUE = 500;
/**
 * Each name is both the key of a value and the name of its series. The values below unpack exactly
 * three bands in this order.
 */
const BANDS = ['F1', 'F2', 'F3'];

type Month = Record<string, number>;

/**
 * Gives whole numbers from 0 to 500, both included: a random 0.5 gives 250, and 0.9995 rounds up
 * to 500.
 */
const value = () => Math.round(Math.random() * MAX_VALUE);

/** Random values for the time bands of a year, and their sum. */
class DemoChart extends ChartBuilder<Month> {
  override type = ChartType.StackedColumn;
  override columnLabel = () => '02/17';
  /**
   * Each prop must match a key of the values below, Somma included.
   */
  override series: HcSerie<Month>[] = [
    ...BANDS.map((name) => ({ type: 'column' as const, prop: name, name })),
    { type: 'spline', prop: 'Somma', name: 'Somma' },
  ];
  /**
   * Runs once for each month. Bands of 120, 80 and 200 give a Somma of 400, and the sum can't pass
   * 1500. As a field it is filled for each instance, so a new chart has new numbers.
   */
  override values = Array.from({ length: MONTHS }, () => {
    const [F1, F2, F3] = BANDS.map(value);
    return { F1, F2, F3, Somma: F1 + F2 + F3 };
  });
}

/** A sample chart of consumption. The chosen period has no effect. */
@Component({
  selector: 'zel-demo-consumption-graphs, [zel-demo-consumption-graphs]',
  imports: [FormsModule, MatCardModule, MatDatepickerModule, MatFormFieldModule, MatInput, QorChart],
  providers: [ITALIAN_DATES],
  template: `
    <form>
      <mat-form-field>
        <mat-label>Dal</mat-label>
        <input
          matInput
          name="dataDal"
          placeholder="Dal"
          [(ngModel)]="model.dataDal"
          [matDatepicker]="from"
          [matDatepickerFilter]="isFirstOfMonth"
          (ngModelChange)="generaGrafico()"
        />
        <mat-datepicker-toggle matIconSuffix [for]="from" />
        <mat-datepicker #from startView="year" />
      </mat-form-field>
      <mat-form-field>
        <mat-label>Al</mat-label>
        <input
          matInput
          name="dataAl"
          placeholder="Al"
          [(ngModel)]="model.dataAl"
          [matDatepicker]="to"
          [matDatepickerFilter]="isLastOfMonth"
          (ngModelChange)="generaGrafico()"
        />
        <mat-datepicker-toggle matIconSuffix [for]="to" />
        <mat-datepicker #to startView="year" />
      </mat-form-field>
    </form>
    <mat-card><qor-chart [options]="options()" /></mat-card>
  `,
  styles: `
    :host,
    form {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 24px;
    }

    form {
      grid-template-columns: repeat(auto-fit, minmax(200px, 1fr));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DemoConsumptionGraphsComponent {
  protected readonly model = { dataDal: new Date(2018, 1, 1), dataAl: new Date(2017, 1, 28) };
  protected readonly options = signal(new DemoChart().getOptions());

  /**
   * An empty date gives undefined, which is not 1, so it is refused.
   */
  protected readonly isFirstOfMonth = (date: Date | null) => date?.getDate() === 1;
  /**
   * A day is the last of its month if the next one is a first. For 28 February 2017 day 29
   * overflows to 1 March, so it passes. In 2020 day 29 exists, so the 28th is refused.
   */
  protected readonly isLastOfMonth = (date: Date | null) =>
    date !== null && new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).getDate() === 1;

  generaGrafico(): void {
    this.options.set(new DemoChart().getOptions());
  }
}
