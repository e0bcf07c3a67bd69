import { formatDate } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  LOCALE_ID,
  computed,
  inject,
  input,
  linkedSignal,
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

/** Chooses the months and sites whose consumption is shown. */
@Component({
  selector: 'zel-consumi-filters, [zel-consumi-filters]',
  imports: [FilterPanelComponent, FormsModule, MonthYearhPickerComponent, SediPickerComponent],
  template: `
    <zel-filter-panel
      [description]="summary() || prompt()"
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
          [initialSelected]="initialSelected()"
          (onSubmit)="onSediSelection($event)"
        />
      }
    </zel-filter-panel>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsumiFiltersComponent {
  readonly sedi = input<readonly SedeRow[]>([]);
  readonly isEnergia = input(false);
  readonly initConsumiFilters = input<ConsumiFilters>();
  /** The sites come from the selected supply: there is nothing to choose. */
  readonly isFornituraSelected = input(false);
  readonly filtersApply = output<ConsumiFilters>();

  private readonly locale = inject(LOCALE_ID);

  protected readonly isOpen = signal(false);
  protected readonly dataDal = linkedSignal(() => this.initConsumiFilters()?.dataDal ?? null);
  protected readonly dataAl = linkedSignal(() => this.initConsumiFilters()?.dataAl ?? null);
  protected readonly initialSelected = computed(() => {
    const chosen = new Set(this.initConsumiFilters()?.idSedi);
    return this.sedi().filter(({ idsede }) => chosen.has(idsede));
  });
  private readonly idSedi = linkedSignal(() => this.initialSelected().map(({ idsede }) => idsede));
  protected readonly columns = computed(() =>
    siteColumns(
      { prop: 'podpdr', name: this.isEnergia() ? 'POD' : 'PDR' },
      (this.initConsumiFilters()?.idAnagrafica.length ?? 0) > 1,
    ),
  );

  protected readonly isValid = computed(
    () => this.idSedi().length > 0 && isMonthRange(this.dataDal(), this.dataAl()),
  );
  protected readonly prompt = computed(() =>
    this.isFornituraSelected()
      ? 'Seleziona le date per cui recuperare i consumi'
      : 'Seleziona le date e le sedi per cui recuperare i consumi',
  );
  /** What was applied, until a change that can't be applied. */
  protected readonly summary = linkedSignal<boolean, string>({
    source: this.isValid,
    computation: (isValid, previous) => (isValid && previous?.value) || '',
  });

  protected onSediSelection(sedi: readonly SedeRow[]): void {
    this.idSedi.set(sedi.map(({ idsede }) => idsede));
  }

  protected onFiltersApply(): void {
    const [dataDal, dataAl, idSedi] = [this.dataDal(), this.dataAl(), this.idSedi()];
    if (!this.isValid() || !dataDal || !dataAl) {
      return;
    }
    const chosen = this.sedi().filter(({ idsede }) => idSedi.includes(idsede));
    const [from, to] = [dataDal, dataAl].map((date) => formatDate(date, 'MM/yyyy', this.locale));
    this.summary.set(`dal ${from} al ${to} per ${nameSites(chosen)}`);
    this.isOpen.set(false);
    this.filtersApply.emit({
      dataDal,
      dataAl,
      idSedi,
      idAnagrafica: chosen.map(({ idanagrafica }) => idanagrafica),
    });
  }
}

function nameSites(sites: readonly SedeRow[]): string {
  const [{ podpdr, indirizzoFull }] = sites;
  return sites.length === 1
    ? [podpdr && `(${podpdr})`, indirizzoFull].filter(Boolean).join(' ')
    : `${sites.length} sedi selezionate`;
}
