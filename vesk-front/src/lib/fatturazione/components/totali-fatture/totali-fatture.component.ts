/*
 * Shows invoice totals in a table, grouped as the `tipoRaggruppamento` input says. Two derived
 * values feed the table: the column configuration, whose grouping column is renamed to suit the
 * grouping, and the rows, which are requested from the customer record, grouping and utilities.
 * For the grouping by service, the codes in the rows are replaced by readable texts before the
 * table gets them.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { SERVICE_TEXTS } from '@vesk-common/enums/fornitura/utility';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { TotaleFatture } from '../../models/totale-fatture';
import { FattureService } from '../../services/fatture.service';

/** Label of the first column for each `tipoRaggruppamento`. */
const GROUP_LABELS: Partial<Record<number, string>> = { 1: '', 2: 'Fornitore', 3: 'Servizio' };
const BY_SERVICE = 3;
/**
 * The last two entries follow the spread, so they win over equal keys in `SERVICE_TEXTS`.
 */
const SERVICES: Partial<Record<string, string>> = {
  ...SERVICE_TEXTS,
  M: 'MULTI SERVIZIO',
  '-': 'ALTRO',
};

/** Totals of the customer record's invoices. */
@Component({
  selector: 'zel-totali-fatture, [zel-totali-fatture]',
  imports: [DaloTableFulltextFilterComponent, VeskDaloTableComponent],
  template: `
    <vesk-dalo-table multipleSort emptyIcon="receipt_long" [dataSet]="totaliFatture" [config]="config()">
      <vesk-dalo-table-ft-filter veskTableAction />
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TotaliFattureComponent {
  /** 1 adds up all invoices, 2 groups them by supplier, 3 by service. */
  readonly tipoRaggruppamento = input<number | null>();
  readonly table = input<TableConfig>();
  readonly utilities = input<string[] | null>();

  private readonly fatture = inject(FattureService);
  private readonly idAnagrafica = inject(Store).selectSignal(getIdAnagrafica);
  private readonly source = injectTable('[fatturazione] invoices-totals', this.table);

  protected readonly config = computed(() => {
    const config = this.source.config();
    // A grouping without an entry, or no grouping at all, gives undefined, and the column then
    // keeps its configured label and sorting.
    const label = GROUP_LABELS[this.tipoRaggruppamento() ?? 0];
    // Changed columns are copies, so the configuration held by `source` stays as it is.
    const columns = config.columns.map((column) =>
      column.id === 'raggruppamento' && label !== undefined ? { ...column, label, sortable: false } : column,
    );
    return { ...config, columns };
  });

  protected readonly totaliFatture = followSelection(
    computed(() => {
      // A missing grouping becomes 0, which the next line rejects.
      const [id, kind] = [this.idAnagrafica(), this.tipoRaggruppamento() ?? 0];
      // There is a selection only with a customer record, a positive grouping and a table
      // configuration. All signals that take part are read here, so a change of the utilities, for
      // example, produces a new selection.
      return id && kind > 0 && this.table() ? { id, kind, utilities: this.utilities() ?? [] } : undefined;
    }),
    ({ id, kind, utilities }) =>
      this.fatture
        .GetTotaliFatture(id, kind, utilities)
        .pipe(map((rows) => (kind === BY_SERVICE ? (rows ?? []).map(withService) : (rows ?? [])))),
  );
}

function withService(row: TotaleFatture): TotaleFatture {
  // Returns a copy of the row. A code that `SERVICES` doesn't know is not shown as it came: its
  // text is replaced by the fallback.
  return { ...row, raggruppamento: SERVICES[row.raggruppamento ?? ''] ?? '' };
}
