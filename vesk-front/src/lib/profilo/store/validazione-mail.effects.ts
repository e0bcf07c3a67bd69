import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { map } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { TryRefreshUserInfo } from '@vesk-common/auth/store/auth.actions';
import { ConfirmationEffects } from './confirmation.effects';
import {
  CheckMailValidationToken,
  CheckMailValidationTokenFail,
  CheckMailValidationTokenSuccess,
} from './validazione-mail.actions';

@Injectable()
export class ValidazioneMailEffects extends ConfirmationEffects {
  readonly checkMailValidationToken$ = this.confirm(
    CheckMailValidationToken,
    CheckMailValidationTokenSuccess,
    CheckMailValidationTokenFail,
    'E-mail',
  );
  readonly checkMailValidationTokenSuccess$ = this.answerSuccess(CheckMailValidationTokenSuccess);
  readonly checkMailValidationTokenFail$ = this.answerFailure(CheckMailValidationTokenFail);

  private readonly confirmed = inject(Actions).pipe(ofAction(CheckMailValidationTokenSuccess));

  /** Updates the mail address of the signed-in user. */
  readonly refreshUserInfo$ = createEffect(() => this.confirmed.pipe(map(() => new TryRefreshUserInfo())));
}
