/*
 * Lists the cards of the customer record whose id is in the store. That id and the table's column
 * properties go to the service, and the cards that come back become the rows. The table component
 * also gets a function that turns a row into the action which selects it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { SelectionTableComponent } from '@vesk-common/selection-link/selection-table.component';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { CreditcardInfo } from '../../models/creditcard-info';
import { CreditcardService } from '../../services/creditcard.service';
import { UseCreditcard } from '../../store/creditcard.actions';

/** The stored cards of the customer record. */
@Component({
  selector: 'zel-creditcard-list, [zel-creditcard-list]',
  imports: [SelectionTableComponent],
  template: `
    <zel-selection-table
      emptyIcon="credit_card"
      linkColumn="navigate-to-creditcard-detail"
      [table]="table"
      [rows]="rows"
      [actionOf]="useCreditcard"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreditcardListComponent {
  /** Without it no cards are loaded. */
  readonly tableConfig = input<TableConfig>();

  private readonly service = inject(CreditcardService);
  private readonly idAnagrafica = inject(Store).selectSignal(getIdAnagrafica);

  protected readonly table = injectTable('[creditcard] creditcard-list', this.tableConfig);
  /**
   * Undefined stands for nothing to load, so the id is held back until there is a table
   * configuration.
   */
  protected readonly rows = followSelection(
    computed(() => (this.tableConfig() ? this.idAnagrafica() : undefined)),
    (idAnagrafica) => this.service.get(idAnagrafica, this.table.properties()),
  );

  /**
   * An arrow function in a field, because it is handed to the table as a value. Only the id goes
   * into the action.
   */
  protected readonly useCreditcard = ({ id }: CreditcardInfo) => new UseCreditcard(id);
}
