/*
 * Offers filters by category, period and dates, and emits each choice without keeping or applying
 * it: the parent does the filtering. The categories on offer are collected from the documents that
 * come in through `files$`, and get their labels from `CategoryPipe` once its names have loaded.
 * The component provides that pipe itself, so the names are loaded once for all its options.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { QorCalendarDirective } from '@qor/dates/calendar.directive';
import { ITALIAN_DATES } from '@qor/dates/italian-dates';
import { QorSelect } from '@qor/select/select.component';
import { LoadedValue, LoadedInput, toLoadedValue } from '@vesk-common/loading/follow-selection';
import { FilterPeriod, addCategories } from '../../models/document-filters';
import { DownloadCenterFile } from '../../models/download-center-file';
import { CategoryPipe } from '../../pipes/category.pipe';
import { FILTER_PERIODS } from '../../pipes/filter-period.pipe';

/** Filters for the documents. Each change applies at once. */
@Component({
  selector: 'zel-elenco-downloads-filters, [zel-elenco-downloads-filters]',
  imports: [
    DaloErrorMessageDirective,
    FormsModule,
    MatDatepickerModule,
    MatFormFieldModule,
    MatInput,
    QorCalendarDirective,
    QorSelect,
  ],
  providers: [CategoryPipe, ITALIAN_DATES],
  templateUrl: './elenco-downloads-filters.component.html',
  styleUrl: './elenco-downloads-filters.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElencoDownloadsFiltersComponent {
  /** The documents that are shown. Their categories are added to the filter. */
  readonly files$ = input.required<
    LoadedValue<readonly DownloadCenterFile[]>,
    LoadedInput<readonly DownloadCenterFile[]>
  >({ transform: toLoadedValue() });
  readonly showFilterPeriodDefaultValues = input<boolean | null>(false);
  readonly showFilterPeriodFreeDates = input<boolean | null>(false);

  readonly selectedIdCategoriesChange = output<number[]>();
  readonly selectedFilterPeriodChange = output<FilterPeriod | 'none'>();
  /**
   * Null means no limit; an emptied field and an unreadable date both emit it.
   */
  readonly dateFromFilterChange = output<Date | null>();
  readonly dateToFilterChange = output<Date | null>();

  /**
   * Used as a service here, since the labels are built in code and not in the template.
   */
  private readonly categoryName = inject(CategoryPipe);
  /** The categories of all documents shown so far. The names are a fallback for `CategoryPipe`. */
  private readonly availableIdCategories = linkedSignal<
    readonly DownloadCenterFile[],
    ReadonlyMap<number, string>
  >({
    // Without a loaded value the list is empty, which adds nothing and keeps the categories known
    // so far.
    source: () => this.files$().value() ?? [],
    // Continues from the previous map. If the parent passes only the documents that match the
    // filters, choosing category 3 would otherwise remove the other categories from the choices.
    computation: (files, previous) => addCategories(files, previous?.value),
  });

  /**
   * The loaded name wins over the one from the documents. `transform` reads a signal, so the
   * labels are computed again when the names arrive.
   */
  protected readonly availableIdCategoriesList = computed(() =>
    [...this.availableIdCategories()].map(([id, category]) => ({
      value: id,
      label: this.categoryName.transform(id) ?? category,
    })),
  );
  protected readonly availableFilterPeriods = FILTER_PERIODS;

  protected onCategorySelection(ids: unknown): void {
    // The values of the options are the numeric keys of the map, which makes this cast valid.
    this.selectedIdCategoriesChange.emit(ids as number[]);
  }

  protected onFilterPeriodSelection(period: unknown): void {
    // The empty choice has the value null and is emitted as "none", which `passesFilters` treats
    // like an absent period.
    this.selectedFilterPeriodChange.emit((period as FilterPeriod | null) ?? 'none');
  }
}
