import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { SelectionLinkComponent } from '@vesk-common/selection-link/selection-link.component';
import { Sending } from '@vesk-common/sending/sending';
import { ServiceSignComponent } from '@vesk-common/service-sign/service-sign.component';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { SelectionBarComponent } from '@vesk-common/table/components/selection-bar/selection-bar.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { TableSourceConfig } from '@vesk-common/table/models/table-source-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { $api } from '@vesk-common-root/api';
import { ElencoFattureFilters } from '../../models/elenco-fatture-filters';
import { Fattura, NO_CARD } from '../../models/fattura';
import { FattureService, invoicesPdfUrl } from '../../services/fatture.service';
import { UseFattura } from '../../store/fatture.actions';
import { ElencoFattureFiltersComponent } from '../elenco-fatture-filters/elenco-fatture-filters.component';
import { FattureFiltersUtils } from '../elenco-fatture-filters/fatture-filters-utils';
import { InvoiceDownloadButtonComponent } from '../invoice-download-button/invoice-download-button.component';
import { InvoicesBulkDownloadAsyncModalComponent } from '../modals/bulk-download/invoices-bulk-download-async-modal.component';
import { PaymentButtonComponent } from '../payment-button/payment-button.component';

/** Up to this many invoices are downloaded immediately. The server prepares larger archives later. */
const IMMEDIATE_LIMIT = 12;

/** Table of the customer's invoices, with their payments, downloads and movements. */
@Component({
  selector: 'zel-elenco-fatture, [zel-elenco-fatture]',
  imports: [
    DaloTableFulltextFilterComponent,
    ElencoFattureFiltersComponent,
    InvoiceDownloadButtonComponent,
    MatButton,
    PaymentButtonComponent,
    SelectionBarComponent,
    SelectionLinkComponent,
    ServiceSignComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  templateUrl: './elenco-fatture.component.html',
  styleUrl: './elenco-fatture.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElencoFattureComponent implements OnInit {
  /** Without it no invoices are loaded. */
  readonly tableConfig = input<TableConfig>();
  readonly statiPagamento = input<string[] | null>();
  readonly causaliMovimento = input<number[] | null>();
  readonly stickers = input<StickersSelection | null>();
  readonly showFilters = input<boolean | null>(false);
  readonly showFilterDataCompetenza = input<boolean | null>(false);
  readonly showFilterDataEmissione = input<boolean | null>(false);
  readonly showFilterSedi = input<boolean | null>(false);
  /** Invoices to show: 0 of the current customer record, 1 of the other records, 2 of all. Default: server settings. */
  readonly visibilitaEstesaCapogruppo = input<number | null>();
  /** How many months back the list starts until the customer changes the filters. */
  readonly defaultLastMonths = input<number | null>();
  /** Lets the customer choose several invoices to download. */
  readonly multipleDownload = input<boolean | null>(false);
  /** The address to which the gateway returns the customer. */
  readonly paymentReturnUrl = input<string | null>();

  private readonly injector = inject(Injector);
  private readonly store = inject(Store);
  private readonly fattureService = inject(FattureService);
  private readonly downloads = inject(DownloadFileService);
  private readonly dialog = inject(MatDialog);
  private readonly notices = inject(QorFlagMessage);
  private readonly hasModule = injectHasModule();
  private readonly settings = this.store.selectSignal(getConfig);
  private readonly hasMovements = toSignal(inject(ModuliService).hasModulo(MODULES.movements));
  private readonly invoiceTable = viewChild.required<VeskDaloTableComponent<Fattura>>(VeskDaloTableComponent);
  private readonly tableElement = viewChild.required(VeskDaloTableComponent, {
    read: ElementRef<HTMLElement>,
  });

  protected readonly scope = computed(
    () =>
      this.visibilitaEstesaCapogruppo() ??
      (this.settings().config?.zelVisibilitaEstesaCapogruppoOldBehavior ? 2 : 0),
  );
  private readonly idAnagrafiche = followAnagrafiche(this.scope);
  private readonly filters = signal<ElencoFattureFilters>({});

  protected readonly table = injectTable('[fatturazione] invoices-list', this.tableConfig, (source) =>
    this.getTableSource(source),
  );
  protected readonly fatture = followSelection(
    computed(() => (this.tableConfig() ? this.query() : undefined)),
    (query) => this.fattureService.get(query).pipe(map((rows) => rows.map(withoutUnusableCard))),
  );

  /** Selections that are being downloaded. */
  protected readonly archives = new BusyItems<readonly Fattura[]>();
  /** The request for an archive that the server prepares later. */
  protected readonly archiveRequest = new Sending();
  protected readonly selected = signal<readonly Fattura[]>([]);
  protected readonly selectionLimit = this.hasModule(MODULES.largeArchives) ? null : IMMEDIATE_LIMIT;
  protected readonly maxLimitBulkDownloadAsync = computed(
    () => this.settings().config?.zelDownloadZipFattureMaxLimit ?? IMMEDIATE_LIMIT,
  );
  protected readonly bulkActions = computed(() => {
    const { displayedColumns } = this.table.config();
    return {
      downloadheader: displayedColumns.includes('downloadheader'),
      downloaddetail: displayedColumns.includes('downloaddetail'),
    };
  });
  protected readonly isSelectable = computed(() => {
    const { downloadheader, downloaddetail } = this.bulkActions();
    const isOn = this.settings().config?.zelInvoicesMultipleDownload && this.multipleDownload();
    return Boolean(isOn && (downloadheader || downloaddetail));
  });

  protected readonly useFattura = ({ idfattura }: Fattura) =>
    new UseFattura(idfattura, this.causaliMovimento());

  ngOnInit(): void {
    this.fattureService.checkPaymentResults();
    const months = this.defaultLastMonths();
    if (months) {
      this.filters.set({ dataEmissioneDal: FattureFiltersUtils.getDefaultDateFrom(months) });
    }
  }

  onFiltersSubmit(filters: ElencoFattureFilters): void {
    this.filters.set(filters);
    // The filters stay open and may fill the screen.
    const showTable = () => this.tableElement().nativeElement.scrollIntoView();
    afterNextRender(showTable, { injector: this.injector });
  }

  clearSelection(): void {
    this.invoiceTable().clearSelection();
  }

  downloadBulkFatture(dettaglio: boolean): void {
    const ids = this.selected().map(({ idfattura }) => idfattura);
    if (ids.length > IMMEDIATE_LIMIT) {
      this.archiveRequest.run(this.fattureService.postDownloadBulkAsyncFatture(ids, dettaglio), {
        done: () => this.dialog.open(InvoicesBulkDownloadAsyncModalComponent, NOTICE_DIALOG),
        refused: () => this.notices.warning('Si è verificato un errore inatteso'),
        unanswered: () =>
          this.notices.warning(
            'Non sappiamo se la richiesta è arrivata: tra poco controlla la pagina dei documenti',
          ),
      });
      return;
    }
    const download = () =>
      this.downloads.downloadFile(
        $api`authorization/auth-operation-token`,
        { operationType: 'downloadfattura', operationData: ids.join(',') },
        (token) => invoicesPdfUrl(token, dettaglio),
      );
    this.archives.run(this.selected(), download).subscribe();
  }

  protected canShowMovmentButton({ hasMovimentiVisibili }: Fattura): boolean {
    return Boolean(this.hasMovements() && hasMovimentiVisibili);
  }

  /** Removes the columns for payments that the retailer has not enabled. */
  private getTableSource(source: TableSourceConfig): TableSourceConfig {
    return {
      ...source,
      columns: source.columns
        .filter(({ groupId }) => groupId !== 'oneclick' || this.hasModule(MODULES.oneClickPayment))
        .map((column) => (column.fieldRef === 'utilitytext' ? { ...column, label: 'Servizio' } : column)),
      actions: source.actions.filter(
        ({ actionRef }) => actionRef !== 'onlinepayment' || this.hasModule(MODULES.paymentOnWebPages),
      ),
    };
  }

  private query() {
    const { selectedSedi, ...periods } = this.filters();
    const causaliMovimento = this.causaliMovimento();
    const hasCauses = Boolean(causaliMovimento?.length);
    return {
      ...periods,
      idAnagrafiche: this.idAnagrafiche(),
      idSedi: selectedSedi?.map(({ idsede }) => idsede) ?? null,
      statiPagamento: this.statiPagamento(),
      causaliMovimento,
      stickerBitmask: this.stickers(),
      properties: [
        'codiceStatoPagamento',
        ...this.table.properties().filter((property) => property !== 'hasMovimentiVisibili'),
        ...(this.hasModule(MODULES.oneClickPayment) ? Object.keys(NO_CARD) : []),
        ...(hasCauses ? ['hasMovimentiVisibili'] : []),
      ],
    };
  }
}

/** An invoice that can't be paid online shows no card. */
function withoutUnusableCard(row: Fattura): Fattura {
  return row.pagamentoOnlineAbilitato ? row : Object.assign(row, NO_CARD);
}
