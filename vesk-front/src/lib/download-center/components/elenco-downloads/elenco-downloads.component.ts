/*
 * Brings together the settings of the page, the customer records and the customer's filters, and
 * loads the matching documents. The settings of the page go into the search of the service, while
 * the customer's filters are applied to its result here. Both are part of one selection that
 * `followSelection` observes. Downloads run through an instance of `DocumentDownloads` that
 * belongs to this component.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { DocumentFilters, passesFilters } from '../../models/document-filters';
import { DocumentDownloads } from '../../services/document-downloads.service';
import { DownloadCenterService } from '../../services/download-center.service';
import { ElencoDownloadsFiltersComponent } from '../elenco-downloads-filters/elenco-downloads-filters.component';
import { ElencoDownloadsListComponent } from '../elenco-downloads-list/elenco-downloads-list.component';
import { ElencoDownloadsTableComponent } from '../elenco-downloads-table/elenco-downloads-table.component';

/** The documents that the retailer has published for the customer, as a table or as cards. */
@Component({
  selector: 'zel-elenco-downloads, [zel-elenco-downloads]',
  imports: [
    ElencoDownloadsFiltersComponent,
    ElencoDownloadsListComponent,
    ElencoDownloadsTableComponent,
    EmptyStateComponent,
    LoadStateComponent,
  ],
  providers: [DocumentDownloads],
  templateUrl: './elenco-downloads.component.html',
  styleUrl: './elenco-downloads.component.scss',
  host: { class: 'app-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElencoDownloadsComponent {
  readonly selectedVisibilities = input<readonly string[]>();
  /** Without it the table is empty. */
  readonly tableConfigInput = input<TableConfig | null>();
  readonly multipleDownload = input<boolean | null>(false);
  /** True shows cards instead of the table. */
  readonly isList = input<boolean | null>(false);
  /** Whose documents: 0 the current record's, 1 the other records', 2 all. */
  readonly visibilitaEstesaCapogruppo = input<number | null>();
  /**
   * The categories that the page allows. The customer's own choice of categories narrows the
   * result further and is kept in `filters`.
   */
  readonly categories = input<readonly (number | string)[] | null>();
  readonly showFilterPeriodDefaultValues = input<boolean | null>(false);
  readonly showFilterPeriodFreeDates = input<boolean | null>(false);

  protected readonly downloads = inject(DocumentDownloads);
  private readonly service = inject(DownloadCenterService);
  protected readonly settings = inject(Store).selectSignal(getConfig);
  /**
   * Receives the input signal and not its value, because inputs are not yet set when fields are
   * initialised.
   */
  private readonly idAnagrafica = followAnagrafiche(this.visibilitaEstesaCapogruppo);
  /**
   * Undefined until the first change. From then on it is an object, even if its fields are cleared
   * again.
   */
  private readonly filters = signal<DocumentFilters | undefined>(undefined);

  /**
   * Cards need no table configuration, so `isList` alone is enough to load. A table without a
   * configuration yields undefined, hence no request, until the customer has changed a filter.
   */
  protected readonly documents = followSelection(
    computed(() =>
      this.isList() || this.tableConfigInput() || this.filters()
        ? {
            idAnagrafica: this.idAnagrafica(),
            visibilities: this.selectedVisibilities() ?? [],
            categories: this.categories() ?? [],
            filters: this.filters() ?? {},
          }
        : undefined,
    ),
    ({ idAnagrafica, visibilities, categories, filters }) =>
      this.service
        .findAll(idAnagrafica, visibilities, categories)
        .pipe(map((files) => files.filter((file) => passesFilters(file, filters)))),
  );

  /**
   * Merges a change into the filters: after `{ idCategories: [3] }`, the change `{ period:
   * 'lastWeek' }` leaves both in force. A field that the change omits keeps its value, so a filter
   * is removed by passing null, "none" or an empty list for it.
   */
  protected filter(change: DocumentFilters): void {
    this.filters.update((filters) => ({ ...filters, ...change }));
  }
}
