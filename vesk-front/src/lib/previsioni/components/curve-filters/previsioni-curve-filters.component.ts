/*
 * Lets the user choose a period and sites, and hands both on as one filter when the panel is
 * applied. The period lives in a form control and the sites in a signal that the picker sets on
 * submit. Nothing leaves the component until onSearch finds both, and then the panel closes.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { QorDateRange, QorDateRangePicker } from '@qor/dates/date-range-picker.component';
import { goToFirstError } from '@qor/forms/first-error';
import { LoadedValue, LoadedInput, toLoadedValue } from '@vesk-common/loading/follow-selection';
import { FilterPanelComponent } from '@vesk-front/common/components/filter-panel/filter-panel.component';
import { SediPickerComponent } from '@vesk-front/common/components/sedi-picker/sedi-picker.component';
import { siteColumns } from '@vesk-front/common/components/sedi-picker/site-columns';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { pastPeriods } from '../../models/past-periods';
import { PrevisioniCurveFilters } from '../../models/previsioni';

/** The filters for forecasts: period and sites. */
@Component({
  selector: 'zel-previsioni-curve-filters, [zel-previsioni-curve-filters]',
  imports: [FilterPanelComponent, QorDateRangePicker, ReactiveFormsModule, SediPickerComponent],
  template: `
    <zel-filter-panel
      description="Seleziona date e sedi per cui recuperare le misure"
      [(expanded)]="isOpen"
      (apply)="onSearch()"
    >
      <qor-date-range-picker
        label="Seleziona il periodo"
        error="È necessario selezionare un periodo"
        [formControl]="period"
        [presets]="periodIntervals"
      />
      <zel-sedi-picker
        [sedi]="sedi$()"
        [columns]="columns()"
        [selectionLimit]="sediLimit()"
        (onSubmit)="chosen.set($event)"
      />
    </zel-filter-panel>
  `,
  styles: `
    qor-date-range-picker {
      grid-column: 1 / -1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrevisioniCurveFiltersComponent {
  readonly sedi$ = input.required<LoadedValue<readonly SedeRow[]>, LoadedInput<readonly SedeRow[]>>({
    transform: toLoadedValue(),
  });
  /** The most sites that can be chosen; 0 means no limit. */
  readonly sediLimit = input(0);
  readonly filtersApply = output<PrevisioniCurveFilters>();

  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly isOpen = signal(true);
  protected readonly periodIntervals = pastPeriods();
  /**
   * Starts empty, so a search before a period is chosen fails the required check.
   */
  protected readonly period = new FormControl<QorDateRange | null>(null, Validators.required);
  protected readonly chosen = signal<readonly SedeRow[]>([]);
  /**
   * The second argument is true when the sites belong to more than one owner: owners 5, 5 and 8
   * make a set of two. While the sites are not loaded the set is empty and the argument is false.
   */
  protected readonly columns = computed(() => {
    const owners = new Set(
      this.sedi$()
        .value()
        ?.map(({ idanagrafica }) => idanagrafica),
    );
    return siteColumns({ prop: 'podpdr', name: 'POD' }, owners.size > 1);
  });

  protected onSearch(): void {
    const [period, chosen] = [this.period.value, this.chosen()];
    if (!period) {
      // An untouched control would not show its error yet, so it is marked before the view goes to
      // the first error.
      this.period.markAsTouched();
      goToFirstError(this.host, this.injector);
      return;
    }
    // Without sites nothing is emitted and the panel stays open, so the user can still choose
    // some.
    if (!chosen.length) {
      return;
    }
    this.isOpen.set(false);
    // The two lists run in parallel: the same position means the same site. Owners are therefore
    // repeated, so sites 11 and 12 of owner 5 give [11, 12] and [5, 5]. Removing duplicates from
    // one list would break the pairs.
    this.filtersApply.emit({
      from: period.start,
      to: period.end,
      idSedi: chosen.map(({ idsede }) => idsede),
      idAnagrafica: chosen.map(({ idanagrafica }) => idanagrafica),
    });
  }
}
