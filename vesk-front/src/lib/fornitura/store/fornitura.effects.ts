import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { map } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearFornitura } from './fornitura.actions';

@Injectable()
export class FornituraEffects {
  private readonly actions = inject(Actions);

  /** The slice is kept in local storage: after a sign-out it must not hold an address. */
  readonly onLogout$ = createEffect(() =>
    this.actions.pipe(
      ofAction(Logout),
      map(() => new ClearFornitura('both')),
    ),
  );
}
