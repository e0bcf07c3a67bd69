import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { map } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ChangeAnagrafica, Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearFornitura } from './fornitura.actions';

@Injectable()
export class FornituraEffects {
  private readonly actions = inject(Actions);

  /**
   * The slice is kept in local storage. It must not hold an address after a sign-out, nor lead somebody who acts for
   * another record to the meters of the one before.
   */
  readonly onLogout$ = createEffect(() =>
    this.actions.pipe(
      ofAction<Logout | ChangeAnagrafica>(Logout, ChangeAnagrafica),
      map(() => new ClearFornitura('both')),
    ),
  );
}
