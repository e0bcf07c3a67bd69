import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, exhaustMap, firstValueFrom, map, of, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { $api } from '@vesk-common-root/api';
import { FileDownloadFailed } from '@vesk-common/downloads/download-file.actions';
import { HttpService } from '@vesk-common/http/http.service';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { VeskResponse, veskResponseMap } from '@vesk-common/http/vesk-response';
import { LoadConfig, LoadConfigFail, LoadConfigSuccess } from './config.actions';
import { ConfigKeys } from './config.models';

@Injectable()
export class ConfigEffects {
  private readonly http = inject(HttpService);
  private readonly actions = inject(Actions);
  private readonly tellFailedDownload = lazyNotice(() =>
    import('@vesk-common/file-download-failed/components/file-download-failed.component').then(
      (m) => m.FileDownloadFailedErrorModalComponent,
    ),
  );

  readonly loadConfig$ = createEffect(() =>
    this.actions.pipe(
      ofAction(LoadConfig),
      switchMap((): Observable<Action> =>
        this.http.get<VeskResponse<ConfigKeys>>($api`config`).pipe(
          veskResponseMap,
          map((keys) => new LoadConfigSuccess(keys)),
          catchError(() => of(new LoadConfigFail({ unhandledError: true }))),
        ),
      ),
    ),
  );

  readonly FileDownloadFailed$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction(FileDownloadFailed),
        // One dialog is enough when several downloads fail together.
        exhaustMap(async ({ error }) => {
          const notice = await this.tellFailedDownload(error);
          await firstValueFrom(notice.afterClosed());
        }),
      ),
    { dispatch: false },
  );
}
