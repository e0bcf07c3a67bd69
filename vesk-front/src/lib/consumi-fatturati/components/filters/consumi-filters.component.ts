import { formatDate } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  LOCALE_ID,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { FilterPanelComponent } from '@vesk-front/common/components/filter-panel/filter-panel.component';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { ConsumiFilters } from '../../models/consumi';
import { MonthYearhPickerComponent } from '@vesk-front/common/components/month-year-picker/month-year-picker.component';
import { SediPickerComponent } from '@vesk-front/common/components/sedi-picker/sedi-picker.component';
import { siteColumns } from '@vesk-front/common/components/sedi-picker/site-columns';
import { isMonthRange } from './month-range';

/** The filters for billed consumption: months and sites. */
@Component({
  selector: 'zel-consumi-filters, [zel-consumi-filters]',
  imports: [FilterPanelComponent, FormsModule, MonthYearhPickerComponent, SediPickerComponent],
  template: `
    <zel-filter-panel
      [description]="description()"
      [disabled]="!isValid()"
      [(expanded)]="isOpen"
      (apply)="onFiltersApply()"
    >
      <zel-month-year-picker placeholder="Da" [(ngModel)]="dataDal" />
      <zel-month-year-picker placeholder="A" [(ngModel)]="dataAl" />
      @if (!isFornituraSelected()) {
        <zel-sedi-picker
          [sedi]="sedi()"
          [columns]="columns()"
          [initialSelected]="chosen()"
          (onSubmit)="choose($event)"
        />
      }
    </zel-filter-panel>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsumiFiltersComponent {
  readonly sedi = input<readonly SedeRow[] | null>();
  readonly isEnergia = input(false);
  readonly initConsumiFilters = input<ConsumiFilters | null>();
  /** True if the selected supply sets the site. */
  readonly isFornituraSelected = input(false);
  /** The last filters that were applied. */
  readonly applied = model<ConsumiFilters>();
  readonly filtersApply = output<ConsumiFilters>();

  private readonly locale = inject(LOCALE_ID);

  protected readonly isOpen = signal(false);
  protected readonly dataDal = linkedSignal(() => this.initConsumiFilters()?.dataDal ?? null);
  protected readonly dataAl = linkedSignal(() => this.initConsumiFilters()?.dataAl ?? null);
  private readonly chosenIds = linkedSignal<readonly number[]>(() => this.initConsumiFilters()?.idSedi ?? []);
  protected readonly chosen = computed(() => this.sitesOf(this.chosenIds()));
  /** The chosen sites. If the page gives no list for the selected supply, its initial filters name them. */
  private readonly selection = computed(() => {
    const initial = this.initConsumiFilters();
    if (initial && this.isFornituraSelected() && !this.sedi()) {
      return { idSedi: initial.idSedi, idAnagrafica: initial.idAnagrafica };
    }
    return {
      idSedi: this.chosen().map(({ idsede }) => idsede),
      idAnagrafica: this.chosen().map(({ idanagrafica }) => idanagrafica),
    };
  });
  protected readonly columns = computed(() =>
    siteColumns(
      { prop: 'podpdr', name: this.isEnergia() ? 'POD' : 'PDR' },
      (this.initConsumiFilters()?.idAnagrafica.length ?? 0) > 1,
    ),
  );

  protected readonly isValid = computed(
    () => this.selection().idSedi.length > 0 && isMonthRange(this.dataDal(), this.dataAl()),
  );
  /** The filters that the description names: the applied ones, until the customer makes them invalid. */
  private readonly named = linkedSignal<
    { applied?: ConsumiFilters; isValid: boolean },
    ConsumiFilters | undefined
  >({
    source: () => ({ applied: this.applied(), isValid: this.isValid() }),
    computation: ({ applied, isValid }, previous) =>
      isValid && (previous?.value || previous?.source.applied !== applied) ? applied : undefined,
  });
  protected readonly description = computed(() => {
    const filters = this.named();
    if (!filters) {
      return this.isFornituraSelected()
        ? 'Seleziona le date per cui recuperare i consumi'
        : 'Seleziona le date e le sedi per cui recuperare i consumi';
    }
    const [from, to] = [filters.dataDal, filters.dataAl].map((day) =>
      formatDate(day, 'MM/yyyy', this.locale),
    );
    return [`dal ${from} al ${to}`, nameSites(this.sitesOf(filters.idSedi))].filter(Boolean).join(' per ');
  });

  /** Keeps the choice while the page has no list, because the picker then has no rows to choose. */
  protected choose(sites: readonly SedeRow[]): void {
    if (this.sedi()?.length) {
      this.chosenIds.set(sites.map(({ idsede }) => idsede));
    }
  }

  protected onFiltersApply(): void {
    const [dataDal, dataAl] = [this.dataDal(), this.dataAl()];
    if (!this.isValid() || !dataDal || !dataAl) {
      return;
    }
    const filters = { dataDal, dataAl, ...this.selection() };
    this.isOpen.set(false);
    this.applied.set(filters);
    this.filtersApply.emit(filters);
  }

  private sitesOf(ids: readonly number[]): SedeRow[] {
    const known = new Map(this.sedi()?.map((sede) => [sede.idsede, sede]));
    return ids.flatMap((id) => known.get(id) ?? []);
  }
}

/** Empty without sites. */
function nameSites(sites: readonly SedeRow[]): string {
  const [first, ...others] = sites;
  return others.length
    ? `${sites.length} sedi selezionate`
    : [first?.podpdr && `(${first.podpdr})`, first?.indirizzoFull].filter(Boolean).join(' ');
}
