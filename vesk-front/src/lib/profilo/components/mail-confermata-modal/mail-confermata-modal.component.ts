import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { of } from 'rxjs';
import { readClaims } from '@dalo/jwt/jwt.store';
import { SessionStart } from '@vesk-common/auth/providers/session-start.service';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { Sending } from '@vesk-common/sending/sending';
import { ConfirmedLink, ValidationResponse } from '../../models/profilo.models';

/** Tells the customer what a mailed link has confirmed. Its button signs the customer in if the server sent tokens. */
@Component({
  selector: 'zel-mail-confermata-modal, [zel-mail-confermata-modal]',
  imports: [FormRefusalComponent, MatButton, NoticeComponent],
  template: `
    <zel-notice succeeded [header]="texts.title" [message]="texts.message">
      @if (sending.hasFailed()) {
        <zel-form-refusal>Si è verificato un errore inatteso</zel-form-refusal>
      }
      @if (account) {
        <p>Stai per accedere come {{ account }}.</p>
      }
      <button
        matButton
        type="button"
        [disabled]="['running', 'done'].includes(sending.state())"
        (click)="buttonAction()"
      >
        {{ data.auth ? 'ACCEDI' : 'CHIUDI' }}
      </button>
    </zel-notice>
  `,
  styles: `
    p {
      text-align: center;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MailConfermataModalComponent {
  protected readonly data = inject<ConfirmedLink>(MAT_DIALOG_DATA);
  protected readonly texts = textsOf(this.data);
  /** The user name of the account that the button signs in to. Undefined if the tokens don't name the user. */
  protected readonly account = this.data.auth && readClaims(this.data.auth.access_token).username;
  protected readonly sending = new Sending();

  private readonly dialogRef = inject(MatDialogRef);
  private readonly start = inject(SessionStart);

  buttonAction(): void {
    if (this.data.auth) {
      this.authenticate();
    } else {
      this.closeDialog();
    }
  }

  closeDialog(): void {
    this.dialogRef.close();
  }

  authenticate(): void {
    const tokens = this.data.auth;
    if (tokens) {
      const isChosen = Boolean(this.account);
      this.sending.run(this.start.signIn(of({ data: tokens }), this.data.fingerprint, { isChosen }), {
        done: (isWanted) => isWanted || this.closeDialog(),
      });
    }
  }
}

function textsOf({ eMailConfirmed, adminConfirmed, alreadyValidated, userEnabled }: ValidationResponse) {
  if (eMailConfirmed) {
    const confirmed = `Il tuo indirizzo email è ${alreadyValidated ? 'già ' : ''}stato confermato.`;
    const next = userEnabled
      ? 'Ora il tuo account è stato abilitato.'
      : 'A breve sarai abilitato e potrai accedere alla tua Area Riservata.';
    return { title: 'Email confermata', message: `${confirmed} ${next}` };
  }
  if (adminConfirmed) {
    return {
      title: 'Account confermato',
      message: alreadyValidated
        ? "L'account è già stato verificato."
        : "L'account è stato verificato correttamente.",
    };
  }
  return { title: '', message: '' };
}
