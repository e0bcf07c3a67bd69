/*
 * Shows the declarations of the current customer record in a table whose rows can be chosen. The
 * id of the record is what `followSelection` passes to the service, and the properties of the
 * table decide which fields are queried. `useDichiarazione` turns a row into the action that
 * selects its declaration in the local scope.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { SelectionTableComponent } from '@vesk-common/selection-link/selection-table.component';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { VatDeclarationRecord } from '../../models/vat-declaration';
import { DichiarazioneIvaService } from '../../services/dichiarazione.service';
import { UseDichiarazioneiva } from '../../store/dichiarazione.actions';

/** The VAT declarations of the customer record. */
@Component({
  selector: 'zel-lista-dichiarazione-iva, [zel-lista-dichiarazione-iva]',
  imports: [SelectionTableComponent],
  template: `
    <zel-selection-table
      emptyIcon="description"
      linkColumn="gotodichiarazioneivadetail"
      [table]="table"
      [rows]="rows"
      [actionOf]="useDichiarazione"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListaDichiarazioneIvaComponent {
  /** Without it no declarations are loaded. */
  readonly tblConfig = input<TableConfig>();

  private readonly service = inject(DichiarazioneIvaService);
  private readonly idAnagrafica = inject(Store).selectSignal(getIdAnagrafica);

  protected readonly table = injectTable('[dichiarazione-iva] lista-dichiarazioni-iva', this.tblConfig);
  /**
   * The `&&` yields the id itself once a configuration is set; until then it yields undefined.
   */
  protected readonly rows = followSelection(
    computed(() => this.tblConfig() && this.idAnagrafica()),
    (idAnagrafica) => this.service.get(idAnagrafica, this.table.properties()),
  );

  /**
   * Keeps only the two ids of the row. `get` always queries `idanagrafica`, so it is there even if
   * the table has no such column.
   */
  protected readonly useDichiarazione = ({ iddichiarazione, idanagrafica }: VatDeclarationRecord) =>
    new UseDichiarazioneiva({ iddichiarazione, idanagrafica }, 'local');
}
