import { Directive, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { map } from 'rxjs';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { TipoMisura } from '@vesk-common/misure-elettriche';
import { TableConfig } from '@vesk-common/table/models/table-config';
import {
  LoadedValue,
  LoadedInput,
  followSelection,
  joinLoaded,
  mapLoaded,
  toLoadedValue,
} from '@vesk-common/loading/follow-selection';
import { followOptions } from '@vesk-common/loading/options';
import { injectExports } from '@vesk-front/common/components/excel-dialog/slow-export-notice';
import { PuntoPrelievo } from '@vesk-front/sede/models/punto-prelievo';
import {
  MisureFilters,
  MisureFiltersConfig,
  MisureFiltersPeriod,
  MisureShowConfig,
} from '../../models/misure';
import { DatiMisureService } from '../../services/dati-misure.service';
import { MisureConfigService } from '../../services/misure-config.service';

/** The number after each limit of sites, as a word. */
const NUMBERS: Partial<Record<number, string>> = { 1: 'due', 6: 'sette' };

interface MisureViewSettings<T> {
  service: DatiMisureService<T>;
  tipoMisura: TipoMisura;
  period?: MisureFiltersPeriod;
  /** The most sites in a chart or table. */
  limit: number;
  formats?: readonly string[];
}

/** The shared part of the views of all kinds of measures: filters, then chart and table, or only a spreadsheet. */
@Directive()
export abstract class MisureView<T extends object> {
  readonly sedi$ = input.required<
    LoadedValue<readonly PuntoPrelievo[]>,
    LoadedInput<readonly PuntoPrelievo[]>
  >({
    transform: toLoadedValue(),
  });
  readonly show = input.required<MisureShowConfig>();
  readonly tableConfig = input<TableConfig>();

  private readonly configs = inject(MisureConfigService);
  private readonly export = injectExports();

  protected abstract readonly settings: MisureViewSettings<T>;

  readonly sediLimit = computed(() => (this.show().massiveExportEnabled ? 0 : this.settings.limit));

  /** The data sources, one of which the customer has to choose. */
  readonly sources = followOptions(
    () => true,
    () => this.configs.getConfig(this.settings.tipoMisura).pipe(map((found) => found ?? [])),
  );
  /** The sites to choose from. They wait for the data sources, which stand above them. */
  readonly sites = mapLoaded(
    () => joinLoaded(() => this.sources, this.sedi$),
    ([, sites]) => sites,
  );
  readonly filtersConfig = computed((): MisureFiltersConfig => ({
    period: this.settings.period ?? MisureFiltersPeriod.DAYS,
    misureConfig: this.sources.value() ?? [],
    monthsBehind: this.show().monthsBehind,
  }));

  /** The last filters that were applied. */
  readonly filters = signal<MisureFilters | undefined>(undefined);
  /** The site whose data are shown, if it is only one. */
  readonly site = computed(() => {
    const chosen = this.filters()?.idSedi;
    return chosen?.length === 1 ? this.sites.value()?.find(({ idSede }) => idSede === chosen[0]) : undefined;
  });
  /** True if there are too many sites for chart and table. Then only the spreadsheet is offered. */
  readonly handleMassiveExportOnly = computed(() => this.filters()?.massive ?? false);
  readonly misure$ = followSelection(
    () => (this.handleMassiveExportOnly() ? undefined : this.filters()),
    (filters) => this.settings.service.get(filters).pipe(map((data) => data ?? ({} as T))),
    'on request',
  );

  readonly showsChart = computed(() => Boolean(this.show().chart) && !this.handleMassiveExportOnly());
  readonly showsTable = computed(() => Boolean(this.show().table) && !this.handleMassiveExportOnly());
  readonly showsExport = computed(() => Boolean(this.show().excelExportAction) && !this.showsTable());
  /** The formats of running exports. New filters begin with none. */
  readonly exports = linkedSignal({ source: this.filters, computation: () => new BusyItems<string>() });

  get formats(): readonly string[] {
    return this.settings.formats ?? ['Esporta in Excel'];
  }

  get tooManySites(): string {
    const { limit } = this.settings;
    return `I dati di ${NUMBERS[limit]} o più sedi sono disponibili solo in esportazione Excel`;
  }

  onFiltersApply(filters: MisureFilters): void {
    this.filters.set({
      ...filters,
      idAnagrafica: [...new Set(filters.idAnagrafica)],
      massive: filters.idSedi.length > this.settings.limit && Boolean(this.show().massiveExportEnabled),
    });
  }

  onExcelExport(format: string): void {
    const filters = this.filters();
    if (filters) {
      const request = { ...filters, ...this.layoutOf(format) };
      this.export(this.exports(), format, () => this.settings.service.downloadExcel(request));
    }
  }

  protected layoutOf(_format: string): Pick<MisureFilters, 'exportInColumn'> {
    return {};
  }
}
