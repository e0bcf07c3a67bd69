import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { map, merge, startWith, switchMap } from 'rxjs';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followOptions } from '@vesk-common/loading/options';
import { FilterPanelComponent } from '@vesk-front/common/components/filter-panel/filter-panel.component';
import { MonthYearhPickerComponent } from '@vesk-front/common/components/month-year-picker/month-year-picker.component';
import { SediPickerComponent } from '@vesk-front/common/components/sedi-picker/sedi-picker.component';
import { siteColumns } from '@vesk-front/common/components/sedi-picker/site-columns';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { ElencoFattureFilters } from '../../models/elenco-fatture-filters';
import { FattureFiltersUtils } from './fatture-filters-utils';

const SITE_TYPES = [TipoSede.Energia, TipoSede.Gas];
const SITE_PROPERTIES = ['idanagraficaNavigation.ragSoc', 'indirizzo', 'localita', 'provincia'];

/** Filters a list of invoices by month and site. */
@Component({
  selector: 'zel-elenco-fatture-filters',
  imports: [FilterPanelComponent, FormsModule, MonthYearhPickerComponent, SediPickerComponent],
  templateUrl: './elenco-fatture-filters.component.html',
  styleUrl: './elenco-fatture-filters.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElencoFattureFiltersComponent implements OnInit {
  /** Sites on offer: 0 of the current customer record, 1 of the other records, 2 of all records. */
  readonly visibilitaEstesaCapogruppo = input<number | null>();
  /** How many months back the list starts until the customer changes the filters. */
  readonly defaultLastMonths = input<number | null>();
  readonly showFilterDataCompetenza = input<boolean | null>(false);
  readonly showFilterDataEmissione = input<boolean | null>(false);
  readonly showFilterSedi = input<boolean | null>(false);
  readonly submit = output<ElencoFattureFilters>();

  private readonly sediService = inject(SediService);
  private readonly idAnagrafiche = followAnagrafiche(this.visibilitaEstesaCapogruppo);
  private readonly pickers = viewChildren(MonthYearhPickerComponent);
  private readonly selectedSedi = signal<SedeRow[] | undefined>(undefined);

  protected readonly dataCompetenzaDal = signal<Date | null>(null);
  protected readonly dataCompetenzaAl = signal<Date | null>(null);
  protected readonly dataEmissioneDal = signal<Date | null>(null);
  protected readonly dataEmissioneAl = signal<Date | null>(null);

  protected readonly sedi = followOptions(
    computed(() => (this.showFilterSedi() ? this.idAnagrafiche() : undefined)),
    (ids) => this.sediService.get(ids, SITE_TYPES, SITE_PROPERTIES),
  );
  protected readonly sediPickerColumns = computed(() =>
    siteColumns({ prop: 'podpdr', name: 'Punto di prelievo' }, this.idAnagrafiche().length > 1),
  );

  /** True while a month has no year, or a year has no month. */
  protected readonly isSubmitDisabled = toSignal(
    toObservable(this.pickers).pipe(
      switchMap((pickers) =>
        merge(...pickers.map(({ dateForm }) => dateForm.valueChanges)).pipe(
          startWith(null),
          map(() => pickers.some(({ dateForm }) => isIncomplete(dateForm.getRawValue()))),
        ),
      ),
    ),
    { initialValue: false },
  );

  ngOnInit(): void {
    const months = this.defaultLastMonths();
    if (months) {
      this.dataEmissioneDal.set(FattureFiltersUtils.getDefaultDateFrom(months));
    }
  }

  onSediPickerSubmit(selectedSedi: SedeRow[]): void {
    this.selectedSedi.set(selectedSedi);
  }

  onSubmit(): void {
    const { setDateFrom, setDateTo } = FattureFiltersUtils;
    const of = (date: Date | null, toDay: (date: Date) => Date) => date && toDay(date);
    this.submit.emit({
      selectedSedi: this.selectedSedi(),
      dataCompetenzaDal: of(this.dataCompetenzaDal(), setDateFrom),
      dataCompetenzaAl: of(this.dataCompetenzaAl(), setDateTo),
      dataEmissioneDal: of(this.dataEmissioneDal(), setDateFrom),
      dataEmissioneAl: of(this.dataEmissioneAl(), setDateTo),
    });
  }
}

function isIncomplete({ month, year }: { month: number | null; year: number | null }): boolean {
  return (month === null) !== (year === null);
}
