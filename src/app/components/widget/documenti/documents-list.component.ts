import {
  ChangeDetectionStrategy,
  Component,
  OnDestroy,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { Store } from '@ngrx/store';
import { QorSelect } from '@qor/select/select.component';
import { LabelledRowComponent } from '@vesk-common/labelled-row/labelled-row.component';
import { FormatDatePipe } from '@vesk-common/pipes/format-date.pipe';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { FilterPeriod } from '@vesk-front/download-center/models/document-filters';
import { FILTER_PERIODS } from '@vesk-front/download-center/pipes/filter-period.pipe';
import { DocumentDownloads } from '@vesk-front/download-center/services/document-downloads.service';
import { DocumentsFound, followDocuments } from '@vesk-front/download-center/services/follow-documents';
import { FollowedRows } from '../../common/followed-rows';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';
import { DocumentsStore, FilterDocuments } from './documents.store';

/** The page "Documenti": what the retailer has published for the customer; a tap downloads it. */
@Component({
  selector: 'app-documents-list, [app-documents-list]',
  imports: [
    FormatDatePipe,
    FormsModule,
    ItemDirective,
    LabelledRowComponent,
    ListComponent,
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
export class DocumentsListComponent implements OnDestroy {
  readonly selectedVisibilities = input.required<readonly string[]>();
  readonly categories = input<readonly number[]>();
  /** Whose documents: 0 the current record's, 1 the other records', 2 all. */
  readonly visibilitaEstesaCapogruppo = input<number>();

  protected readonly downloads = inject(DocumentDownloads);
  private readonly idAnagrafica = followAnagrafiche(this.visibilitaEstesaCapogruppo);
  private readonly store = inject(Store);
  protected readonly filters = this.store.selectSignal(DocumentsStore.$filters$);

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
    return all
      .filter(({ idCategory }, index) => firstOf(idCategory) === index)
      .map(({ idCategory, category }) => ({ value: idCategory, label: category }));
  });
  protected readonly availableFilterPeriods = FILTER_PERIODS;

  /** A step back to this page brings its filters back; who opens it anew begins without. */
  ngOnDestroy(): void {
    this.store.dispatch(new FilterDocuments({}));
  }

  protected chooseCategories(ids: unknown): void {
    this.store.dispatch(new FilterDocuments({ ...this.filters(), idCategories: ids as number[] }));
  }

  protected choosePeriod(period: unknown): void {
    this.store.dispatch(new FilterDocuments({ ...this.filters(), period: period as FilterPeriod | null }));
  }
}
