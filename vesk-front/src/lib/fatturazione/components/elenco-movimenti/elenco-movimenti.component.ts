import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { injectTable, tenToAPage } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getFatture } from '@vesk-front/front-store-state';
import { MovimentiService } from '../../services/movimenti.service';

/** The account movements of the selected invoice. */
@Component({
  selector: 'zel-elenco-movimenti, [zel-elenco-movimenti]',
  imports: [EmptyStateComponent, VeskDaloTableComponent],
  template: `
    @if (selected()) {
      <vesk-dalo-table
        multipleSort
        emptyIcon="receipt_long"
        [dataSet]="movimenti"
        [config]="table.config()"
      />
    } @else {
      <zel-empty-state icon="receipt_long">
        Occorre selezionare una fattura per poterne visualizzare i movimenti.
      </zel-empty-state>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElencoMovimentiComponent {
  /** Without it no movements are loaded. */
  readonly tableConfig = input<TableConfig>();

  private readonly service = inject(MovimentiService);
  private readonly fatture = inject(Store).selectSignal(getFatture);

  protected readonly table = injectTable('[movement] movements', () => tenToAPage(this.tableConfig()));
  protected readonly selected = computed(() => {
    const { selectedIdFattura, idCausaliMovimento } = this.fatture();
    return selectedIdFattura && this.tableConfig()
      ? { idFattura: selectedIdFattura, idCausali: idCausaliMovimento }
      : undefined;
  });
  protected readonly movimenti = followSelection(this.selected, (selected) =>
    this.service.getMovimentiFattura({ ...selected, properties: this.table.properties() }),
  );
}
