/*
 * Turns a logout into a ClearReclamo without a side, which means both, so that no selected request
 * outlasts the session of the user who chose it.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { map } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearReclamo } from './ticketing.actions';

@Injectable()
export class TicketingStateEffects {
  private readonly actions = inject(Actions);

  readonly onLogout$ = createEffect(() =>
    this.actions.pipe(
      ofAction(Logout),
      map(() => new ClearReclamo()),
    ),
  );
}
