import { Injectable, inject } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, from, map, mergeMap, of, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { FileDownloadFailed } from '@vesk-common/utils/download-file.actions';
import { HttpService } from '@vesk-common/utils/http.service';
import { isKeyMap } from '@vesk-common/utils/load-actions';
import { VeskResponse } from '@vesk-common/utils/vesk-response';
import { LoadConfig, LoadConfigFail, LoadConfigSuccess } from './config.actions';
import { ConfigKeys } from './config.models';

@Injectable()
export class ConfigEffects {
  private readonly http = inject(HttpService);
  private readonly actions = inject(Actions);
  private readonly dialog = inject(MatDialog);

  readonly loadConfig$ = createEffect(() =>
    this.actions.pipe(
      ofAction(LoadConfig),
      switchMap((): Observable<Action> =>
        this.http.get<VeskResponse<ConfigKeys>>(this.http.apiUrl('config')).pipe(
          map(({ data }) =>
            isKeyMap(data) ? new LoadConfigSuccess(data) : new LoadConfigFail({ unhandledError: true }),
          ),
          catchError(() => of(new LoadConfigFail({ unhandledError: true }))),
        ),
      ),
    ),
  );

  readonly FileDownloadFailed$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction(FileDownloadFailed),
        mergeMap(() =>
          from(import('@vesk-common/file-download-failed/file-download-failed-error-modal.component')),
        ),
        map(({ FileDownloadFailedErrorModalComponent }) =>
          this.dialog.open(FileDownloadFailedErrorModalComponent, {
            width: '450px',
            position: { top: '100px' },
          }),
        ),
      ),
    { dispatch: false },
  );
}
