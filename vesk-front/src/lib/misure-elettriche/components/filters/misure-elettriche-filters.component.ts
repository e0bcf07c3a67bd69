import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  input,
  linkedSignal,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { FormsModule, NgModel } from '@angular/forms';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { MatRadioModule } from '@angular/material/radio';
import { endOfMonth, startOfDay, startOfMonth, subMonths } from 'date-fns';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { QorCalendarDirective } from '@qor/dates/calendar.directive';
import { ITALIAN_DATES } from '@qor/dates/italian-dates';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { LoadedValue, LoadedInput, toLoadedValue } from '@vesk-common/loading/follow-selection';
import { chosenItem } from '@vesk-common/loading/options';
import { FilterPanelComponent } from '@vesk-front/common/components/filter-panel/filter-panel.component';
import { MonthYearhPickerComponent } from '@vesk-front/common/components/month-year-picker/month-year-picker.component';
import { SediPickerComponent } from '@vesk-front/common/components/sedi-picker/sedi-picker.component';
import { siteColumns } from '@vesk-front/common/components/sedi-picker/site-columns';
import { PuntoPrelievo } from '@vesk-front/sede/models/punto-prelievo';
import { MisureFilters, MisureFiltersConfig, MisureFiltersPeriod } from '../../models/misure';

/** The filters for measures: period, data source and sites. */
@Component({
  selector: 'zel-misure-elettriche-filters, [zel-misure-elettriche-filters]',
  imports: [
    DaloErrorMessageDirective,
    FilterPanelComponent,
    FormsModule,
    LoadStateComponent,
    MatDatepickerModule,
    MatFormFieldModule,
    MatInput,
    MatRadioModule,
    MonthYearhPickerComponent,
    QorCalendarDirective,
    SediPickerComponent,
  ],
  providers: [ITALIAN_DATES],
  templateUrl: './misure-elettriche-filters.component.html',
  styleUrl: './misure-elettriche-filters.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MisureElettricheFiltersComponent {
  readonly sedi$ = input.required<
    LoadedValue<readonly PuntoPrelievo[]>,
    LoadedInput<readonly PuntoPrelievo[]>
  >({
    transform: toLoadedValue(),
  });
  readonly filtersConfig$ = input.required<
    LoadedValue<MisureFiltersConfig>,
    LoadedInput<MisureFiltersConfig>
  >({
    transform: toLoadedValue(),
  });
  /** The most sites that can be chosen; 0 means no limit. */
  readonly sediLimit = input(0);
  readonly filtersApply = output<MisureFilters>();

  protected readonly isOpen = signal(true);
  protected readonly config = computed(() => this.filtersConfig$().value());
  protected readonly byMonths = computed(() => this.config()?.period === MisureFiltersPeriod.MONTHS);
  /** Signals of their own, so that the customer's dates stay when the data sources have loaded. */
  private readonly period = computed(() => this.config()?.period);
  private readonly monthsBehind = computed(() => this.config()?.monthsBehind);
  protected readonly dal = linkedSignal(() => firstDay(this.period(), this.monthsBehind()));
  protected readonly al = linkedSignal<Date | null>(() => lastDay(this.period()));
  protected readonly source = chosenItem(
    () => this.config()?.misureConfig ?? [],
    ({ idConfig }) => idConfig,
  );
  protected readonly chosen = signal<readonly PuntoPrelievo[]>([]);
  /** Compares without the time, which pickers leave on their dates. */
  protected readonly isReversed = computed(() => {
    const [dal, al] = [this.dal(), this.al()];
    const begin = this.byMonths() ? startOfMonth : startOfDay;
    return Boolean(dal && al && begin(dal) > begin(al));
  });
  private readonly months = viewChildren(MonthYearhPickerComponent);
  private readonly days = viewChildren<NgModel>('first, last');

  protected readonly columns = computed(() => {
    const owners = new Set(
      this.sedi$()
        .value()
        ?.map(({ idAnagrafica }) => idAnagrafica),
    );
    return siteColumns({ prop: 'pod', name: 'POD' }, owners.size > 1);
  });

  private readonly checkOrder = () => (this.isReversed() ? { fromIsGreaterThanTo: true } : null);

  constructor() {
    // Checks both ends again when their order becomes wrong or right.
    effect(() => {
      this.isReversed();
      const months = this.months().map(({ dateForm }) => dateForm);
      months.forEach((form) => form.markAllAsTouched());
      const controls = [
        ...this.days().map(({ control }) => control),
        ...months.flatMap((form) => Object.values(form.controls)),
      ];
      for (const control of controls) {
        control.addValidators(this.checkOrder);
        control.updateValueAndValidity();
      }
    });
  }

  protected onSearch(): void {
    const [dal, al, source, chosen] = [this.dal(), this.al(), this.source(), this.chosen()];
    if (!dal || !al || !source || !chosen.length || this.isReversed()) {
      return;
    }
    this.isOpen.set(false);
    this.filtersApply.emit({
      dal: this.byMonths() ? startOfMonth(dal) : dal,
      al: this.byMonths() ? endOfMonth(al) : al,
      idConfig: source.idConfig,
      idSedi: chosen.map(({ idSede }) => idSede),
      idAnagrafica: chosen.map(({ idAnagrafica }) => idAnagrafica),
    });
  }
}

function firstDay(period?: MisureFiltersPeriod, monthsBehind?: number | null): Date | null {
  if (typeof monthsBehind !== 'number') {
    return null;
  }
  const today = new Date();
  return period === MisureFiltersPeriod.MONTHS
    ? startOfMonth(subMonths(today, monthsBehind))
    : // On the 31st this may be a day of the following month, such as 31 February.
      new Date(today.getFullYear(), today.getMonth() - monthsBehind, today.getDate());
}

function lastDay(period?: MisureFiltersPeriod): Date {
  return period === MisureFiltersPeriod.MONTHS ? endOfMonth(new Date()) : new Date();
}
