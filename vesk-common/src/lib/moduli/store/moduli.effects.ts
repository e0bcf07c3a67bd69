/*
 * Answers `LoadModuli` with a request for the module keys and dispatches the result as a success
 * or failure action. The phone app's default is applied before the success action is made, so the
 * store already holds the final values.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { $api } from '@vesk-common-root/api';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse, veskResponseMap } from '@vesk-common/http/vesk-response';
import { MODULES } from '../modules';
import { LoadModuli, LoadModuliFail, LoadModuliSuccess } from './moduli.actions';
import { ModuliKeys } from './moduli.models';

@Injectable()
export class ModuliEffects {
  private readonly http = inject(HttpService);
  private readonly actions = inject(Actions);
  private readonly appConfig = inject(APP_CONFIG);

  /**
   * `catchError` sits inside the inner pipe, so a failure ends that request and not the effect,
   * and a later `LoadModuli` still works. With `switchMap`, a new load drops an unfinished one.
   */
  readonly loadModuli$ = createEffect(() =>
    this.actions.pipe(
      ofAction(LoadModuli),
      switchMap((): Observable<Action> =>
        this.http.get<VeskResponse<ModuliKeys>>($api`config/moduli`).pipe(
          veskResponseMap,
          map((keys) => new LoadModuliSuccess(this.defaultModules(keys))),
          catchError(() => of(new LoadModuliFail({ unhandledError: true }))),
        ),
      ),
    ),
  );

  /** The phone app always has the styles for small screens, whatever the server says. */
  defaultModules(modules: ModuliKeys): ModuliKeys {
    // The fixed key comes after the spread, so it wins over a false from the server. The received
    // object is not changed.
    return this.appConfig.isMobileApp ? { ...modules, [MODULES.smallScreenStyles]: true } : modules;
  }
}
