/*
 * Turns the filters of a page into one request, has the server extract the billed months for it,
 * and derives the chart from the result. The page's filters and the ones applied by the customer
 * merge into one signal, from which the site count, the request and the export permission follow.
 * Loading sets the current job, and the progress and phase signals switch to that job's streams.
 * The spreadsheet takes the same request but runs as a job of its own, whose progress goes to a
 * dialog. Subclasses supply the utility and the chart class.
 */
import { Directive, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { NEVER, Observable, switchMap, tap } from 'rxjs';
import { ChartBuilder } from '@vesk-common/charts';
import { toDateTimeString } from '@vesk-common/text/server-dates';
import { LogLevel, LoggingService } from '@vesk-common/logging/providers/logging.service';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection, loaded } from '@vesk-common/loading/follow-selection';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { openExportDialog } from '@vesk-front/common/components/excel-dialog/open-export-dialog';
import { SedeRow } from '@vesk-front/sede/models/sede';
import {
  BilledUtility,
  ConsumiConfiguration,
  ConsumiFilters,
  ConsumiRequest,
  ServerJobHandle,
} from '../../models/consumi';
import { ConsumiFatturatiService } from '../../services/consumi-fatturati.service';

const MANY_SITES = 1000;

/** The shared part of the views for electricity and gas: filters, an extraction by the server, then chart and table. */
@Directive()
export abstract class ConsumiView<T extends object> {
  readonly config = input.required<ConsumiConfiguration>();
  readonly consumiFilters = input.required<ConsumiFilters | null>();
  readonly sedi = input<readonly SedeRow[] | null>();
  readonly tableConfig = input<TableConfig>();
  readonly isFornituraSelected = input(false);

  private readonly service = inject(ConsumiFatturatiService);
  private readonly dialog = inject(MatDialog);
  private readonly logging = inject(LoggingService);
  private readonly palettes = inject(DataColorPaletteService);

  abstract readonly utility: BilledUtility;
  protected abstract readonly Chart: new (palettes: DataColorPaletteService) => ChartBuilder<T>;

  readonly show = computed(() => this.config().show);
  /** The filters that the customer applied. New ones of the page replace them. */
  readonly applied = linkedSignal<ConsumiFilters | null, ConsumiFilters | undefined>({
    source: this.consumiFilters,
    // Runs again whenever the page passes other filters, so the customer's earlier choice is
    // dropped and the fallback to `consumiFilters` takes effect.
    computation: () => undefined,
  });
  /** The filters of chart, table and spreadsheet. */
  private readonly filters = computed(() => this.applied() ?? this.consumiFilters());
  /**
   * Null filters count as zero sites, so `canExport` being true also proves that the filters
   * exist.
   */
  private readonly siteCount = computed(() => this.filters()?.idSedi.length ?? 0);
  /** False without sites, because then there is nothing to extract. */
  readonly canExport = computed(() => this.siteCount() > 0);
  /**
   * The limit itself is not yet many: 1000 sites give false, 1001 give true.
   */
  readonly hasManySites = computed(() => this.siteCount() > MANY_SITES);

  private readonly job = signal<ServerJobHandle | undefined>(undefined);
  readonly progress = this.follow((job) => job.progress$);
  readonly phase = this.follow((job) => job.phaseMessage$);
  readonly downloadCompleted = signal(true);

  /**
   * Without sites the selection is undefined and `getConsumiRequest` is not called, which would
   * fail on null filters.
   */
  private readonly extraction = followSelection(
    computed(() => (this.canExport() ? this.getConsumiRequest() : undefined)),
    (request) => this.load(request),
    'on request',
  );
  readonly consumi = computed(() => (this.canExport() ? this.extraction : loaded<T[]>([])));

  readonly chartOptions = computed(() => {
    const chart = new this.Chart(this.palettes);
    chart.values = this.consumi().value() ?? [];
    const options = chart.getOptions();
    if (!this.canExport()) {
      options.lang = { noData: 'Applica dei filtri per visualizzare i consumi' };
    }
    return options;
  });

  downloadExcel(): void {
    // Stays false until `completed$` emits, which it does for a failed download too.
    this.downloadCompleted.set(false);
    const { completed$, progress$, phaseMessage$ } = this.service.downloadExcel(
      this.utility,
      this.getConsumiRequest(),
    );
    const dialog = openExportDialog(this.dialog, {
      disableClose: true,
      data: {
        loadingProgress$: progress$,
        loadingMessage$: phaseMessage$,
        hasALotOfSedi: this.hasManySites(),
      },
    });
    // The service turns a failure into the value 'failed' instead of an error, so this callback
    // also closes the dialog then. That matters because `disableClose` keeps Escape and a click on
    // the backdrop from closing it.
    completed$.subscribe(() => {
      this.downloadCompleted.set(true);
      dialog.close();
    });
  }

  private getConsumiRequest(): ConsumiRequest {
    // The assertion holds only while the filters are not null, so callers check `canExport` first.
    const { dataDal, dataAl, idSedi, idAnagrafica } = this.filters()!;
    return {
      from: toDateTimeString(dataDal, true),
      to: toDateTimeString(dataAl, true),
      idSede: idSedi.map(String),
      idAnagrafica: [...new Set(idAnagrafica)],
      massive: this.show().massiveExportEnabled ?? false,
    };
  }

  private load(request: ConsumiRequest): Observable<T[]> {
    const { data$, ...job } = this.service.loadConsumiFatturatiData<T>(this.utility, request);
    // Set before `data$` is returned, so the progress is already followed when the subscription
    // starts the extraction.
    this.job.set(job);
    return data$.pipe(
      tap({
        error: ({ status, statusText }: { status?: number; statusText?: string }) => {
          // Only the status, because the address in the error gives access to the customer's data.
          this.logging.log(LogLevel.error, 'Billed consumption could not be loaded', status, statusText);
        },
      }),
    );
  }

  private follow<V>(read: (job: ServerJobHandle) => Observable<V>) {
    // Until the first job the signal stays undefined. `switchMap` leaves the previous job's stream
    // when a new one is set, so late progress of an old extraction is not shown.
    return toSignal(toObservable(this.job).pipe(switchMap((job) => (job ? read(job) : NEVER))));
  }
}
