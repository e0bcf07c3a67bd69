import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  BehaviorSubject,
  Observable,
  ReplaySubject,
  first,
  map,
  switchMap,
  take,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { FileDownloadFailed } from '@vesk-common/utils/download-file.actions';
import { DownloadToken } from '@vesk-common/utils/download-file-base.service';
import { DownloadFileService } from '@vesk-common/utils/download-file.service';
import { $api } from '@vesk-common-root/api';
import { BilledUtility, ConsumiRequest, ServerJobHandle } from '../models/consumi';

const PERIOD = 4000;
/** A job that takes longer has failed: more than half an hour. */
const MOST_PERIODS = 501;
const READY = 1;

interface JobStatus {
  progress?: number;
}

/**
 * Billed consumption is gathered by jobs of the server, which can take minutes: each is started, then asked how far
 * it is.
 */
@Injectable({ providedIn: 'root' })
export class ConsumiFatturatiService {
  private readonly http = inject(AuthHttpService);
  private readonly downloads = inject(DownloadFileService);
  private readonly store = inject(Store);

  /** The job begins with the subscription to `data$` and is left alone when that ends. */
  loadConsumiFatturatiData<T>(
    utility: BilledUtility,
    filters: ConsumiRequest,
    intervalInMilliseconds = PERIOD,
  ): ServerJobHandle & { readonly data$: Observable<T[]> } {
    const job = new ServerJob(intervalInMilliseconds);
    const data$ = this.start($api`consumi-fatturati/${utility}/data`, filters).pipe(
      job.follow<JobStatus & { data?: T[] | null }>(({ access_token }) =>
        this.ask($api`consumi-fatturati/${utility}?token=${access_token}`),
      ),
      map(({ data }) => data),
      first((data) => data !== undefined && data !== null),
      tap(() => job.report(100, 'Elaborazione dati...')),
    );
    return { ...job.handle, data$ };
  }

  /** Starts at once, and goes to its end whoever listens. A failure is told to the customer here. */
  downloadExcel(
    utility: BilledUtility,
    filters: ConsumiRequest,
    intervalInMilliseconds = PERIOD,
  ): ServerJobHandle & { readonly completed$: Observable<boolean> } {
    const job = new ServerJob(intervalInMilliseconds);
    const completed = new ReplaySubject<boolean>(1);
    let token = '';
    this.start($api`consumi-fatturati/${utility}/excel`, filters)
      .pipe(
        tap(({ access_token }) => (token = access_token)),
        job.follow<JobStatus & { status: number }>(({ access_token }) =>
          this.ask($api`consumi-fatturati/excel/status?token=${access_token}`),
        ),
        first(({ status }) => status === READY),
        tap(() => job.report(100, 'Creazione file excel...')),
        switchMap(() =>
          this.downloads.download($api`consumi-fatturati/${utility}/excel?token=${token}`, completed),
        ),
        take(1),
      )
      .subscribe({
        error: () => {
          this.store.dispatch(new FileDownloadFailed());
          completed.next(true);
          completed.complete();
          job.end();
        },
      });
    return { ...job.handle, completed$: completed.asObservable() };
  }

  private start(url: string, filters: ConsumiRequest): Observable<DownloadToken> {
    return this.http.post<DownloadToken>(url, filters);
  }

  /** Whoever waits for a job is told of its failure where they wait. */
  private ask<T>(url: string): Observable<T> {
    return this.http.get<T>(url);
  }
}

class ServerJob {
  private readonly progress = new BehaviorSubject(0);
  private readonly phase = new BehaviorSubject('Controlli di sicurezza per accesso ai dati...');

  readonly handle: ServerJobHandle = {
    progress$: this.progress.asObservable(),
    phaseMessage$: this.phase.asObservable(),
  };

  constructor(private readonly period: number) {}

  /** Asks again and again how far the job is. An answer that is late gives way to the next question. */
  follow<S extends JobStatus>(ask: (token: DownloadToken) => Observable<S>) {
    return (started: Observable<DownloadToken>): Observable<S> =>
      started.pipe(
        tap(() => this.phase.next('Preparazione estrazione dati...')),
        switchMap((token) =>
          timer(0, this.period).pipe(
            switchMap(() => ask(token)),
            takeUntil(timer(this.period * MOST_PERIODS)),
          ),
        ),
        tap(({ progress }) => {
          if (typeof progress === 'number') {
            this.report(progress, progress > 0 ? 'Estrazione dati...' : undefined);
          }
        }),
      );
  }

  report(progress: number, phase = this.phase.value): void {
    this.phase.next(phase);
    this.progress.next(progress);
  }

  end(): void {
    this.progress.complete();
    this.phase.complete();
  }
}
