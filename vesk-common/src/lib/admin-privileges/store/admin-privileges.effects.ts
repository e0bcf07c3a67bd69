/*
 * Loads the admin privileges from the server whenever the store receives a load action, and
 * dispatches the result as a success or a failure action. A dispose action ends a running load
 * without either.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, map, of, switchMap, takeUntil } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { $api } from '@vesk-common-root/api';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import {
  DisposeAdminPrivileges,
  LoadAdminPrivileges,
  LoadAdminPrivilegesFail,
  LoadAdminPrivilegesSuccess,
} from './admin-privileges.actions';
import { AdminPrivileges } from './admin-privileges.models';

/** An operator's privileges; a customer has none. */
@Injectable()
export class AdminPrivilegesEffects {
  private readonly http = inject(AuthHttpService);
  private readonly actions = inject(Actions);

  /**
   * A new load cancels the one before it through `switchMap`. `catchError` and `takeUntil` belong
   * to the inner request: on the outer stream, the first failure or dispose would end the effect,
   * and later load actions would do nothing.
   */
  readonly loadAdminPrivileges$ = createEffect(() =>
    this.actions.pipe(
      ofAction(LoadAdminPrivileges),
      switchMap((): Observable<Action> =>
        this.http.get<AdminPrivileges>($api`admin/privileges`).pipe(
          map((privileges) => new LoadAdminPrivilegesSuccess(privileges)),
          catchError(() => of(new LoadAdminPrivilegesFail({ unhandledError: true }))),
          takeUntil(this.actions.pipe(ofAction(DisposeAdminPrivileges))),
        ),
      ),
    ),
  );
}
