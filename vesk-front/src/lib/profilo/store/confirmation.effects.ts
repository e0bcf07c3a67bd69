/*
 * Confirms an address or an account from a mailed link and tells the customer the outcome.
 * `confirm` passes the token to the server through the inherited `check` and wraps the reply in a
 * success action. `answerSuccess` listens for that action and opens a dialog with the same data.
 * Subclasses choose the action classes and the type of confirmation.
 */
import { inject } from '@angular/core';
import { Action } from '@ngrx/store';
import { map } from 'rxjs';
import { ActionClass } from '@dalo/store/store-class';
import { ConfirmedLink } from '../models/profilo.models';
import { ValidazioneService } from '../services/validazione.service';
import { AccountLink, FailedCheck, MailedLinkEffects } from './mailed-link.effects';

interface Confirmed extends Action {
  readonly validationResponse: ConfirmedLink;
}

/** Base of the effects for mailed links that confirm an address or an account. */
export abstract class ConfirmationEffects extends MailedLinkEffects {
  private readonly validazione = inject(ValidazioneService);

  protected confirm<C extends AccountLink>(
    link: ActionClass<C>,
    success: new (validationResponse: ConfirmedLink) => Confirmed,
    fail: FailedCheck<C>,
    type: Parameters<ValidazioneService['checkConfirmationToken']>[2],
  ) {
    return this.check(link, fail, (token, fingerprint) =>
      this.validazione.checkConfirmationToken(token, fingerprint, type).pipe(
        map((reply) => {
          // Throwing inside `map` makes the stream fail, so an empty reply leads to the failure
          // action instead of a success without data.
          if (!reply) {
            throw new Error('The confirmation brought no data.');
          }
          // The fingerprint comes last, so the one that was sent wins over any property of that
          // name in the reply.
          return new success({ ...reply, fingerprint });
        }),
      ),
    );
  }

  protected answerSuccess(success: ActionClass<Confirmed>) {
    // Runs once when the effect is created, not for each action, so the dialog can load early.
    const tell = this.notice(() =>
      import('../components/mail-confermata-modal/mail-confermata-modal.component').then(
        (m) => m.MailConfermataModalComponent,
      ),
    );
    return this.answer(success, ({ validationResponse }) => tell(validationResponse));
  }
}
