import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { MatFormFieldModule } from '@angular/material/form-field';
import { ListItemsPipe } from '@qor/select/list-item';
import { QorSelect } from '@qor/select/select.component';
import { LabelledRowComponent } from '@vesk-common/labelled-row/labelled-row.component';
import { FormatDatePipe } from '@vesk-common/pipes/format-date.pipe';
import { followAnagrafiche } from '@vesk-common/utils/auth-anagrafica';
import { DocumentFilters, FilterPeriod } from '@vesk-front/download-center/models/document-filters';
import { FILTER_PERIODS } from '@vesk-front/download-center/pipes/filter-period.pipe';
import { DocumentDownloads } from '@vesk-front/download-center/services/document-downloads.service';
import { DocumentsFound, followDocuments } from '@vesk-front/download-center/services/follow-documents';
import { FollowedRows } from '../../common/followed-rows';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';

/** The page "Documenti": what the retailer has published for the customer; a tap downloads it. */
@Component({
  selector: 'app-documents-list, [app-documents-list]',
  imports: [
    FormatDatePipe,
    ItemDirective,
    LabelledRowComponent,
    ListComponent,
    ListItemsPipe,
    ListRowComponent,
    MatFormFieldModule,
    QorSelect,
  ],
  providers: [DocumentDownloads],
  templateUrl: './documents-list.component.html',
  styleUrl: './documents-list.component.scss',
  host: { class: 'list-viewport' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentsListComponent {
  readonly selectedVisibilities = input.required<readonly string[]>();
  readonly categories = input<readonly number[]>();
  /** Whose documents: 0 the current record's, 1 the other records', 2 all. */
  readonly visibilitaEstesaCapogruppo = input<number>();

  protected readonly downloads = inject(DocumentDownloads);
  private readonly idAnagrafica = followAnagrafiche(this.visibilitaEstesaCapogruppo);
  private readonly filters = signal<DocumentFilters>({});

  private readonly documents = followDocuments(
    computed(() => ({
      idAnagrafica: this.idAnagrafica(),
      visibilities: this.selectedVisibilities(),
      categories: this.categories(),
      filters: this.filters(),
    })),
  );
  protected readonly rows = new FollowedRows(this.documents.files, this.documents.others);

  /** Their categories are on offer from the first full answer on, whatever is chosen later. */
  private readonly first = linkedSignal<DocumentsFound | undefined, DocumentsFound | undefined>({
    source: this.documents.found.value,
    computation: (found, previous) =>
      previous?.value?.isComplete ? previous.value : (found ?? previous?.value),
  });
  protected readonly availableIdCategories = computed(() => {
    const { all = [] } = this.first() ?? {};
    const firstOf = (id: number) => all.findIndex(({ idCategory }) => idCategory === id);
    return all.filter(({ idCategory }, index) => firstOf(idCategory) === index);
  });
  protected readonly availableFilterPeriods = FILTER_PERIODS;

  protected chooseCategories(ids: unknown): void {
    this.filters.update((filters) => ({ ...filters, idCategories: ids as number[] }));
  }

  protected choosePeriod(period: unknown): void {
    this.filters.update((filters) => ({ ...filters, period: period as FilterPeriod | null }));
  }
}
