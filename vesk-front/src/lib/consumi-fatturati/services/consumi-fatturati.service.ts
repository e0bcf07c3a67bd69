import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  BehaviorSubject,
  Observable,
  ReplaySubject,
  first,
  map,
  of,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { failWithoutAnswer } from '@vesk-common/http/server-calls';
import { FileDownloadFailed } from '@vesk-common/downloads/download-file.actions';
import { DownloadEnd, DownloadToken } from '@vesk-common/downloads/download-file-base.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { $api } from '@vesk-common-root/api';
import { BilledUtility, ConsumiRequest, ServerJobHandle } from '../models/consumi';

const PERIOD = 4000;
/** A job fails after this number of answers, which takes more than half an hour. */
const MOST_REPLIES = 501;
const READY = 1;

interface JobStatus {
  progress?: number;
}

interface JobSteps<S extends JobStatus, R> {
  start: Observable<DownloadToken>;
  /** Asks for the progress. */
  ask: (token: string) => Observable<S>;
  isReady: (status: S) => boolean;
  /** The message while the result is loaded. */
  lastPhase: string;
  /** Emits the result. */
  result: (status: S, token: string) => Observable<R>;
}

/** Starts the server's extractions of billed consumption, which can take minutes, and asks for their progress. */
@Injectable({ providedIn: 'root' })
export class ConsumiFatturatiService {
  private readonly http = inject(AuthHttpService);
  private readonly downloads = inject(DownloadFileService);
  private readonly store = inject(Store);

  /** The extraction starts with the subscription to `data$`. After an unsubscription it is no longer asked for. */
  loadConsumiFatturatiData<T>(
    utility: BilledUtility,
    filters: ConsumiRequest,
    intervalInMilliseconds = PERIOD,
  ): ServerJobHandle & { readonly data$: Observable<T[]> } {
    const job = new ServerJob(intervalInMilliseconds);
    const data$ = job.run({
      start: this.http.post($api`consumi-fatturati/${utility}/data`, filters),
      ask: (token) =>
        this.http.get<JobStatus & { data?: T[] | null }>($api`consumi-fatturati/${utility}?token=${token}`),
      isReady: ({ data }) => Boolean(data),
      lastPhase: 'Elaborazione dati...',
      result: ({ data }) => of(data!),
    });
    return { ...job.handle, data$ };
  }

  /** Starts at once and runs to its end without subscribers. A failure is told to the customer here. */
  downloadExcel(
    utility: BilledUtility,
    filters: ConsumiRequest,
    intervalInMilliseconds = PERIOD,
  ): ServerJobHandle & { readonly completed$: Observable<DownloadEnd> } {
    const job = new ServerJob(intervalInMilliseconds);
    const completed = new ReplaySubject<DownloadEnd>(1);
    job
      .run({
        start: this.http.post($api`consumi-fatturati/${utility}/excel`, filters),
        ask: (token) =>
          this.http.get<JobStatus & { status: number }>($api`consumi-fatturati/excel/status?token=${token}`),
        isReady: ({ status }) => status === READY,
        lastPhase: 'Creazione file excel...',
        result: (_, token) =>
          this.downloads.download($api`consumi-fatturati/${utility}/excel?token=${token}`, completed),
      })
      .subscribe({
        error: (failure) => {
          this.store.dispatch(new FileDownloadFailed(failure));
          completed.next('failed');
          completed.complete();
          job.end();
        },
      });
    return { ...job.handle, completed$: completed.asObservable() };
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

  /**
   * If the progress takes longer than one period, it is asked for again. Without an answer for a minute the job fails.
   */
  run<S extends JobStatus, R>(steps: JobSteps<S, R>): Observable<R> {
    return steps.start.pipe(
      tap(() => this.phase.next('Preparazione estrazione dati...')),
      switchMap(({ access_token: token }) =>
        timer(0, this.period).pipe(
          switchMap(() => steps.ask(token)),
          failWithoutAnswer(),
          take(MOST_REPLIES),
          tap(({ progress }) => this.report(progress, progress ? 'Estrazione dati...' : this.phase.value)),
          first(steps.isReady),
          map((status) => ({ status, token })),
        ),
      ),
      tap(() => this.report(100, steps.lastPhase)),
      switchMap(({ status, token }) => steps.result(status, token)),
      take(1),
    );
  }

  end(): void {
    this.progress.complete();
    this.phase.complete();
  }

  private report(progress: number | undefined, phase: string): void {
    this.phase.next(phase);
    if (typeof progress === 'number') {
      this.progress.next(progress);
    }
  }
}
