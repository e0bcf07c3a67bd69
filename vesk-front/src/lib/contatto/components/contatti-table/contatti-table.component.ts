/*
 * Lists the users for the customer record ids of the session, optionally narrowed by state. The
 * configured columns decide which properties are requested, and the query is rebuilt when the
 * session, the states or the columns change. Choosing a row creates the action that selects its
 * user in the store.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { SelectionTableComponent } from '@vesk-common/selection-link/selection-table.component';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { Contatto } from '../../models/contatto';
import { ContattiService } from '../../services/contatti.service';
import { UseContatto } from '../../store/contatti.actions';

/** The users who can act for the signed-in user's own customer record. */
@Component({
  selector: 'zel-contatti-table, [zel-contatti-table]',
  imports: [SelectionTableComponent],
  template: `
    @if (tableConfig()) {
      <zel-selection-table
        emptyIcon="person"
        linkColumn="dettaglioContatto"
        [table]="table"
        [rows]="contatti"
        [actionOf]="useContatto"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContattiTableComponent {
  readonly tableConfig = input<TableConfig>();
  /** Shows only users in these states. */
  readonly unifiedStatusCodes = input<string[] | null>();

  private readonly service = inject(ContattiService);
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly idAnagrafica = computed(() => this.auth().user?.idAnagrafica);

  protected readonly table = injectTable('[contatto] contatti-table', this.tableConfig);
  /**
   * No query exists until the page has given the table configuration. The id is brought into list
   * form: a missing one gives [], 7 gives [7], and [7, 8] stays as it is.
   */
  protected readonly contatti = followSelection(
    computed(
      () =>
        this.tableConfig() && {
          idAnagrafica: [this.idAnagrafica() ?? []].flat(),
          unifiedStatusCodes: this.unifiedStatusCodes(),
          properties: this.table.properties(),
        },
    ),
    (query) => this.service.get(query),
  );

  /**
   * An arrow function in a field, because the template hands it over as a value. Both parts are
   * passed, as a user is identified by id and origin together.
   */
  protected readonly useContatto = ({ idContatto, userOrigin }: Contatto) =>
    new UseContatto(idContatto, userOrigin);
}
