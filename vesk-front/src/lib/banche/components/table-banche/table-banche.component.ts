/*
 * Loads the mandates of the signed-in customer into a table whose rows link to the detail. The
 * customer id, the table configuration and the state filter form one request value, and a change
 * in one of them gives a new value to load. Choosing a row produces a UseBanche action, which puts
 * the id into the store.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { SelectionTableComponent } from '@vesk-common/selection-link/selection-table.component';
import { injectTable, tenToAPage } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { BankMandate } from '../../models/bank-mandate';
import { BancheService } from '../../services/banche.service';
import { UseBanche } from '../../store/banche.actions';

/** The bank mandates of the customer record. */
@Component({
  selector: 'zel-table-banche, [zel-table-banche]',
  imports: [SelectionTableComponent],
  template: `
    <zel-selection-table
      emptyIcon="account_balance"
      linkColumn="navigate-to-dettaglio-banca"
      [table]="table"
      [rows]="banche"
      [actionOf]="useBanca"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TableBancheComponent {
  /** Without it no mandates are loaded. */
  readonly tableConfig = input<TableConfig>();
  /** Shows only mandates in these states. -1 stands for mandates without a state. */
  readonly statiAllineamento = input<number[] | null>();

  private readonly service = inject(BancheService);
  private readonly idAnagrafica = inject(Store).selectSignal(getIdAnagrafica);

  protected readonly table = injectTable('[banche] lista-banche', () => tenToAPage(this.tableConfig()));
  /**
   * The query names the fields of the table's columns. No first, offset or sort is passed, so it
   * asks for the whole list at once.
   */
  protected readonly banche = followSelection(
    computed(() => {
      const id = this.idAnagrafica();
      // Undefined means that there is nothing to load yet. A filter that isn't set becomes null,
      // which getBanche accepts as no filter.
      return id && this.tableConfig() ? { id, states: this.statiAllineamento() ?? null } : undefined;
    }),
    ({ id, states }) => this.service.getBanche(id, states, this.table.properties()),
  );

  /**
   * Works with whatever columns are configured, because getBanche requests idbanca in each query.
   */
  protected readonly useBanca = ({ idbanca }: BankMandate) => new UseBanche(idbanca);
}
