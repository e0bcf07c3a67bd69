/*
 * Reports failed loads and saves of entities, in the console and in a snack bar. A single effect
 * listens for both error actions, thins them out and passes the rest to a method that loads the
 * snack bar's code when needed. The effect dispatches nothing, so a report can't set off further
 * actions.
 */
import { Injectable, Injector, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { concatMap, throttleTime } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { loadAhead } from '@vesk-common/lazy/lazy-notice';
import { DataLoadError, DataSaveError } from './data-store.actions';

/**
 * In milliseconds. The first failure is reported at once and those in the pause after it are
 * dropped, also from the console: of failures at 0, 200 and 600, the first and the third are
 * reported.
 */
const REPORT_PAUSE = 500;
const REPORT_DURATION = 4000;

@Injectable()
export class DataStoreEffects {
  private readonly actions = inject(Actions);
  private readonly injector = inject(Injector);
  private readonly loadSnackBar = loadAhead(() => import('@angular/material/snack-bar'));

  /** Tells the customer of a failed load or save, once when several fail together. */
  readonly errorSnackbar$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<DataLoadError | DataSaveError>(DataLoadError, DataSaveError),
        throttleTime(REPORT_PAUSE),
        concatMap((failure) => this.report(failure)),
      ),
    { dispatch: false },
  );

  private async report({ type, entityId, err }: DataLoadError | DataSaveError): Promise<void> {
    console.error(entityId, err);
    const { MatSnackBar } = await this.loadSnackBar();
    const action = type === DataSaveError.type ? 'salvataggio' : 'caricamento';
    // The class is known only after the import, so it is looked up here and not injected into a
    // field.
    this.injector
      .get(MatSnackBar)
      .open(`Si è verificato un errore nel ${action}.`, undefined, { duration: REPORT_DURATION });
  }
}
