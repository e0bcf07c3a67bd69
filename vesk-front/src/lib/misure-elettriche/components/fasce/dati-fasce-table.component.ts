import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatTabsModule } from '@angular/material/tabs';
import { tblCfgTipoFascia, tblSrcTipoFascia } from '@vesk-common/misure-elettriche';
import { dateFormat } from '@vesk-common/pipes/values';
import {
  VeskDaloTableConfig,
  createTableConfig,
} from '@vesk-common/table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { TableConfig, patchTableAbstractConfigurations } from '@vesk-common/table/models/table-config';
import { TableConfigService } from '@vesk-common/table/providers/table-config.service';
import {
  LoadedValue,
  LoadedInput,
  joinLoaded,
  loaded,
  mapLoaded,
} from '@vesk-common/loading/follow-selection';
import { chosenItem } from '@vesk-common/loading/options';
import {
  DatiFasce,
  MisureShowConfig,
  TipoFascia,
  asMisure,
  asTipiFasce,
  firstPoint,
} from '../../models/misure';
import { MisureTableComponent } from '../frame/misure-table.component';
import { PeriodoFascia, periodsOf } from './periodo-fascia';

const month = dateFormat('MMM yy');

/** Tables of monthly energy by time bands: one for each period with the same bands. */
@Component({
  selector: 'zel-dati-fasce-table, [zel-dati-fasce-table]',
  imports: [MatTabsModule, MisureTableComponent],
  template: `
    @if (tableConfig() && periodi().length) {
      <nav mat-tab-nav-bar mat-stretch-tabs="false" mat-align-tabs="center" [tabPanel]="panel">
        @for (periodo of periodi(); track periodo) {
          <button mat-tab-link type="button" [active]="periodo === shown()" (click)="shown.set(periodo)">
            {{ labelOf(periodo) }}
          </button>
        }
      </nav>
    }
    <mat-tab-nav-panel #panel>
      <!-- A new table for each period, so that it begins on the first page. -->
      @for (periodo of [shown()]; track periodo) {
        <zel-misure-table
          name="zel-dati-fasce-table"
          [config]="config()"
          [title]="tipoFascia()?.descrizione"
          [rows]="rows"
          [show]="show()"
          (excelExport)="excelExport.emit()"
        />
      }
    </mat-tab-nav-panel>
  `,
  styles: `
    nav {
      margin-block-end: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiFasceTableComponent {
  readonly misure$ = input.required<LoadedValue<DatiFasce>, LoadedInput<DatiFasce>>({
    transform: asMisure(),
  });
  readonly tipiFasce$ = input<LoadedValue<readonly TipoFascia[]>, LoadedInput<readonly TipoFascia[]>>(
    loaded([]),
    { transform: asTipiFasce() },
  );
  readonly tableConfig = input<TableConfig>();
  readonly show = input<MisureShowConfig>();
  readonly excelExport = output();

  private readonly source = inject(TableConfigService).getConfig('[misure-elettriche] dati-fasce');
  private readonly data = joinLoaded(this.misure$, this.tipiFasce$);
  protected readonly periodi = computed(() => periodsOf(firstPoint(this.data.value()?.[0])));
  protected readonly shown = chosenItem(this.periodi, ({ startMonth }) => String(startMonth));
  protected readonly tipoFascia = computed(() =>
    this.data.value()?.[1].find(({ idTipoFascia }) => idTipoFascia === this.shown()?.idTipoFascia),
  );
  protected readonly config = computed(() => this.generateTableConfig(this.tipoFascia()));
  protected readonly rows = mapLoaded(
    () => this.data,
    () => this.shown()?.misure ?? [],
  );

  protected labelOf({ startMonth, stopMonth }: PeriodoFascia): string {
    return `${month.transform(startMonth)} - ${month.transform(stopMonth)}`;
  }

  /** The columns of the table, with one for each time band of the type. */
  private generateTableConfig(tipoFascia?: TipoFascia): VeskDaloTableConfig | undefined {
    const tableConfig = this.tableConfig();
    if (!this.source || !tableConfig) {
      return undefined;
    }
    const [source, config] = [{ ...this.source }, { ...tableConfig }];
    const names = tipoFascia?.serie ?? [];
    const bandsOf = (fieldRef: string) => {
      const column = source.columns.find((one) => one.fieldRef === fieldRef);
      const settings = config.columns?.find((one) => one.fieldRef === fieldRef);
      return column && settings
        ? { source: tblSrcTipoFascia(column, names), config: tblCfgTipoFascia(settings, names) }
        : undefined;
    };
    patchTableAbstractConfigurations(source, config, {
      attiva: bandsOf('attiva'),
      reattiva: bandsOf('reattiva'),
    });
    return createTableConfig(source, config);
  }
}
