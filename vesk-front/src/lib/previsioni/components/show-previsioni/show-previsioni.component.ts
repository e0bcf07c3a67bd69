/*
 * Lets a user choose sites and a period, and shows the hourly curves of that choice in a table.
 * The filter component emits its values, which are kept in one signal. Both the request for the
 * curves and the spreadsheet download read this signal, so the file covers the same choice as the
 * table. The list of sites goes to both child components.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, signal } from '@angular/core';
import { map } from 'rxjs';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { followOptions } from '@vesk-common/loading/options';
import { injectSlowExportNotice } from '@vesk-front/common/components/excel-dialog/slow-export-notice';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { PrevisioniCurveFilters } from '../../models/previsioni';
import { PrevisioniConsumoService } from '../../services/previsioni-consumo.service';
import { PrevisioniService } from '../../services/previsioni.service';
import { PrevisioniCurveFiltersComponent } from '../curve-filters/previsioni-curve-filters.component';
import { PrevisioniCurveTableComponent } from '../curve-table/previsioni-curve-table.component';

const SITE_PROPERTIES = [
  'indirizzo',
  'localita',
  'provincia',
  'idanagraficaNavigation.ragSoc',
  'descrizioneSede',
];

/** The hourly forecasts of several sites: filters and a table. */
@Component({
  selector: 'zel-show-previsioni',
  imports: [PrevisioniCurveFiltersComponent, PrevisioniCurveTableComponent],
  template: `
    <zel-previsioni-curve-filters
      [sedi$]="sedi$"
      [sediLimit]="sediLimit"
      (filtersApply)="onFiltersApply($event)"
    />
    <zel-previsioni-curve-table
      [misureCurve$]="misureCurve$"
      [tableConfig]="tableConfig()"
      [excelExportAction]="excelExportAction()"
      [sedi$]="sedi$"
      (excelExport)="onExcelExport()"
    />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShowPrevisioniComponent {
  /**
   * Another service passed here changes the source of the curves and of the spreadsheet together.
   * Without one, both come from the consumption service.
   */
  readonly previsioniService = input<PrevisioniService>(inject(PrevisioniConsumoService));
  /** True offers only sites with a power plant of their own. */
  readonly isProduzione = input(false, { transform: booleanAttribute });
  readonly tableConfig = input<TableConfig>();
  /** Any truthy value shows the button for the spreadsheet. */
  readonly excelExportAction = input<unknown>();

  private readonly sediService = inject(SediService);
  private readonly tellSlowExport = injectSlowExportNotice();

  protected readonly sediLimit = 6;
  /**
   * Sites whose podpdr is null or empty are dropped after the answer. isProduzione is read inside
   * the callback because an input still has its default value while the fields are initialised.
   */
  protected readonly sedi$ = followOptions(followAnagrafiche(), (ids) =>
    this.sediService
      .get(ids, [TipoSede.Energia], SITE_PROPERTIES, null, this.isProduzione())
      .pipe(map((sedi) => sedi.filter(({ podpdr }) => podpdr))),
  );
  private readonly filters = signal<PrevisioniCurveFilters | undefined>(undefined);
  /**
   * The service answers null when there are no curves. The table then gets an empty object
   * instead.
   */
  protected readonly misureCurve$ = followSelection(this.filters, (filters) =>
    this.previsioniService()
      .getCurve(filters)
      .pipe(map((curve) => curve ?? {})),
  );

  protected onFiltersApply(filters: PrevisioniCurveFilters): void {
    // Several sites can belong to one customer record, so [1001, 1001, 1002] becomes [1001, 1002].
    // The new object also counts as a change of the signal when the same filters are applied
    // again.
    this.filters.set({ ...filters, idAnagrafica: [...new Set(filters.idAnagrafica)] });
  }

  protected onExcelExport(): void {
    const filters = this.filters();
    // Before the first filters are applied there is nothing to export, and the click has no
    // effect.
    if (filters) {
      this.previsioniService().downloadCurveExcel(filters).pipe(this.tellSlowExport).subscribe();
    }
  }
}
