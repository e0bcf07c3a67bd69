/*
 * Clears the selected declaration in both scopes after a logout, by answering `Logout` with a
 * second action.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { map } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearDichiarazioneiva } from './dichiarazione.actions';

@Injectable()
export class DichiarazioneIvaEffects {
  private readonly actions = inject(Actions);

  /**
   * `createEffect` calls this function at once, so `actions` must be initialised above it.
   */
  readonly onLogout$ = createEffect(() =>
    this.actions.pipe(
      ofAction(Logout),
      map(() => new ClearDichiarazioneiva()),
    ),
  );
}
