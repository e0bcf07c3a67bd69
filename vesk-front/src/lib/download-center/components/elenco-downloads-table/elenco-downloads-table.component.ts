/*
 * Shows documents in a configurable table and reports which ones to download, leaving the
 * downloads to the parent. Each loaded document becomes a row that also carries the name of its
 * customer record, looked up in the session. Selecting several rows is possible only if the page,
 * the server's settings and the table's columns all permit it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import { Store } from '@ngrx/store';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { SelectionBarComponent } from '@vesk-common/table/components/selection-bar/selection-bar.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { LoadedValue, LoadedInput, toLoadedValue, mapLoaded } from '@vesk-common/loading/follow-selection';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { DownloadCenterFile } from '../../models/download-center-file';

/** A document with the name of its customer record. */
interface DownloadRow extends DownloadCenterFile {
  /**
   * Empty if the session has no record with the id of the document.
   */
  ragSoc: string;
}

/** A table of documents, to download one or several. */
@Component({
  selector: 'zel-elenco-downloads-table, [zel-elenco-downloads-table]',
  imports: [
    DaloTableFulltextFilterComponent,
    MatButtonModule,
    MatIcon,
    MatTooltip,
    SelectionBarComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  templateUrl: './elenco-downloads-table.component.html',
  styleUrl: './elenco-downloads-table.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElencoDownloadsTableComponent {
  readonly files$ = input.required<
    LoadedValue<readonly DownloadCenterFile[]>,
    LoadedInput<readonly DownloadCenterFile[]>
  >({ transform: toLoadedValue() });
  readonly tableConfigInput = input<TableConfig | null>();
  /** True if the page allows downloads of several documents. The server's settings must allow them too. */
  readonly multipleDownload = input<boolean | null>(false);
  /**
   * The server's side of the permission; while it is undefined, rows cannot be selected.
   */
  readonly dbconfig_multipleDownload = input<boolean>();
  readonly isDownloading = input(false);

  readonly fileDownload = output<DownloadCenterFile>();
  readonly fileBulkDownload = output<DownloadCenterFile[]>();

  private readonly auth = inject(Store).selectSignal(getAuth);
  /**
   * A required view query throws when it is read before the view exists, so it is read only in
   * `deselect` and not while the fields are initialised.
   */
  private readonly fileTable =
    viewChild.required<VeskDaloTableComponent<DownloadRow>>(VeskDaloTableComponent);

  protected readonly table = injectTable('[download-center] elenco downloads', this.tableConfigInput);
  /**
   * `toRow` looks into the session for every document, so the name is part of the row like any
   * other field.
   */
  protected readonly rows = mapLoaded(this.files$, (files) => files.map((file) => this.toRow(file)));
  protected readonly selectionLimit = 12;
  protected readonly selected = signal<DownloadRow[]>([]);
  /**
   * The last condition ties the selection to the download column: if the configuration leaves out
   * "download-file-button", the result is false even with both permissions. `Boolean` turns
   * undefined and null into false.
   */
  protected readonly isSelectable = computed(() =>
    Boolean(
      this.dbconfig_multipleDownload() &&
      this.multipleDownload() &&
      this.table.config().displayedColumns.includes('download-file-button'),
    ),
  );

  protected deselect(): void {
    // Asks the table to clear its selection instead of emptying `selected`, because the table
    // holds the marks of the rows.
    this.fileTable().clearSelection();
  }

  private toRow(file: DownloadCenterFile): DownloadRow {
    // The list can have empty entries, hence `one?.`. A document without a record, for example
    // with the id 0, finds no name unless a record has that same id.
    const record = this.auth().shared?.anagrafica.find((one) => one?.idAnagrafica === file.idAnagrafica);
    // Copies the document, so the one from the input stays unchanged. The row has all its fields
    // and can be emitted as a document.
    return { ...file, ragSoc: record?.ragSoc ?? '' };
  }
}
