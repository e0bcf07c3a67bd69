/*
 * Lists the sent forecasts of the current customer records and downloads the file of a row. The
 * surrounding component provides the service and names the setting with the type id, so the same
 * table serves consumption and production. Table configuration, customer records and settings are
 * signals that together form one query, and its rows go to the table.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable, tenToAPage } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { PrevisioniService } from '../../services/previsioni.service';

/** The table of sent forecasts, with their files. */
@Component({
  selector: 'zel-storico-previsioni',
  imports: [
    DaloTableFulltextFilterComponent,
    MatIcon,
    MatIconButton,
    MatTooltip,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  template: `
    <vesk-dalo-table multipleSort emptyIcon="upload_file" [dataSet]="previsioni" [config]="table.config()">
      <vesk-dalo-table-ft-filter veskTableAction />
      <ng-template veskTableColumn="download" label="" let-row [of]="previsioni.value()">
        <button
          matIconButton
          type="button"
          matTooltip="Scarica file"
          [attr.aria-label]="'Scarica file: previsione ' + row.iDPrevisione"
          (click)="service.downloadForecast(row.iDPrevisione)"
        >
          <mat-icon fontSet="material-icons-round">get_app</mat-icon>
        </button>
      </ng-template>
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoricoPrevisioniComponent {
  /**
   * Required, but undefined is allowed: parents pass on their own optional input, and no query is
   * built until a configuration arrives.
   */
  readonly tableConfig = input.required<TableConfig | undefined>();
  /** The name of the setting that holds the id of this type of forecasts. */
  readonly configKey = input.required<'idTipoPrevisioneConsumo' | 'idTipoPrevisioneProduzione'>();

  /**
   * This is the abstract token, so a parent has to provide the concrete service.
   */
  protected readonly service = inject(PrevisioniService);
  private readonly settings = inject(Store).selectSignal(getConfig);
  private readonly idAnagrafica = followAnagrafiche();

  protected readonly table = injectTable(
    '[previsioni] storico-previsioni',
    computed(() => tenToAPage(this.tableConfig())),
  );
  /**
   * A change of the configuration, the customer records, the settings or the requested properties
   * builds a new query. Without a customer record the result is an empty list and the service
   * isn't called. A missing setting gives [undefined] as the type, which finds no forecasts;
   * leaving the filter out would accept all types. The properties come from the table, so the
   * configured columns decide which fields are loaded.
   */
  protected readonly previsioni = followSelection(
    computed(
      () =>
        this.tableConfig() && {
          idAnagrafica: this.idAnagrafica(),
          idTipoPrevisione: [this.settings().config?.[this.configKey()]],
          properties: this.table.properties(),
          // Otherwise a forecast that was just sent would be missing.
          forceReload: true,
        },
    ),
    (query) => (query.idAnagrafica.length ? this.service.get(query) : of([])),
  );
}
