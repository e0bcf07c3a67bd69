import { Injectable, inject } from '@angular/core';
import { map } from 'rxjs';
import { RecoveryService } from '../services/recovery.service';
import { MailedLinkEffects } from './mailed-link.effects';
import {
  CheckPasswordRecoveryToken,
  CheckPasswordRecoveryTokenFail,
  CheckPasswordRecoveryTokenSuccess,
} from './recupero-password.actions';

/** Opens the dialog for a new password from a mailed link. */
@Injectable()
export class RecuperoPasswordEffects extends MailedLinkEffects {
  private readonly recovery = inject(RecoveryService);

  readonly checkPasswordRecoveryToken$ = this.check(
    CheckPasswordRecoveryToken,
    CheckPasswordRecoveryTokenFail,
    (token, fingerprint) =>
      this.recovery
        .checkRecoveryPasswordToken({ token, fingerprint })
        .pipe(map(() => new CheckPasswordRecoveryTokenSuccess(token))),
  );
  private readonly askForPassword = this.notice(
    () =>
      import('../components/inserimento-nuova-password-modal/inserimento-nuova-password-modal.component').then(
        (m) => m.InserimentoNuovaPasswordModalComponent,
      ),
    { panelClass: 'dalo-dialog', position: undefined },
  );
  readonly checkPasswordRecoveryTokenSuccess$ = this.answer(CheckPasswordRecoveryTokenSuccess, ({ token }) =>
    this.askForPassword({ token }),
  );
  readonly checkPasswordRecoveryTokenFail$ = this.answerFailure(CheckPasswordRecoveryTokenFail);
}
