import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { map, tap } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import { QorSelect } from '@qor/select/select.component';
import { LabelledRowComponent } from '@vesk-common/labelled-row/labelled-row.component';
import { FormatDatePipe } from '@vesk-common/pipes/format-date.pipe';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import {
  FilterPeriod,
  addCategories,
  passesFilters,
} from '@vesk-front/download-center/models/document-filters';
import { DownloadCenterFile } from '@vesk-front/download-center/models/download-center-file';
import { FILTER_PERIODS } from '@vesk-front/download-center/pipes/filter-period.pipe';
import { DocumentDownloads } from '@vesk-front/download-center/services/document-downloads.service';
import { DownloadCenterService } from '@vesk-front/download-center/services/download-center.service';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';
import { PagedDataSource } from '../../common/paged-data-source';

/** The page "Documenti": documents that the retailer has published for the customer. A tap downloads one. */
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
export class DocumentsListComponent {
  readonly selectedVisibilities = input.required<readonly string[]>();
  readonly categories = input<readonly number[]>();
  /** Shows documents of the current customer record (0), of the user's other records (1) or of all (2). */
  readonly visibilitaEstesaCapogruppo = input<number>();

  protected readonly downloads = inject(DocumentDownloads);
  private readonly service = inject(DownloadCenterService);
  private readonly idAnagrafica = followAnagrafiche(this.visibilitaEstesaCapogruppo);

  protected readonly idCategories = signal<readonly number[]>([]);
  protected readonly period = signal<FilterPeriod | null>(null);
  protected readonly availableFilterPeriods = FILTER_PERIODS;
  /** The categories of the first answer. Later answers don't change them. */
  protected readonly availableIdCategories = signal<readonly QorListItem[]>([]);

  protected readonly documents = new PagedDataSource(() => {
    const filters = { idCategories: this.idCategories(), period: this.period() };
    return this.service.findAll(this.idAnagrafica(), this.selectedVisibilities(), this.categories()).pipe(
      tap((files) => this.offerCategories(files)),
      map((files) => files.filter((file) => passesFilters(file, filters))),
    );
  });

  private offerCategories(files: readonly DownloadCenterFile[]): void {
    const offered = [...addCategories(files)].map(([value, label]) => ({ value, label }));
    this.availableIdCategories.update((before) => (before.length ? before : offered));
  }
}
