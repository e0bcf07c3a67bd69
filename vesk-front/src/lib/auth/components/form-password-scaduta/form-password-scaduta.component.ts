import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { Observable, of } from 'rxjs';
import { QorFormContext } from '@qor/forms/form-context';
import { QorFormFields } from '@qor/forms/form-fields.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { LoginService } from '@vesk-common/auth/providers/login.service';
import { SessionStart } from '@vesk-common/auth/providers/session-start.service';
import { LoginFailure } from '@vesk-common/auth/store/auth.actions';
import { TokenReply } from '@vesk-common/auth/auth.models';
import { readLoginErrors } from '@vesk-common/auth/store/login-errors';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { getFingerprint } from '@vesk-common/auth/fingerprint';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { NewPasswordFieldsComponent } from '@vesk-front/profilo/components/new-password-form/new-password-fields.component';
import { NewPasswordForm } from '@vesk-front/profilo/components/new-password-form/new-password-form';

/** Replaces an expired password, and signs in with the tokens from the server's answer. */
@Component({
  selector: 'zel-form-password-scaduta, [zel-form-password-scaduta]',
  imports: [
    ErrorFeebackIconComponent,
    MatButton,
    NewPasswordFieldsComponent,
    QorFormContext,
    QorFormFields,
    SendStateComponent,
    SuccessFeebackIconComponent,
  ],
  templateUrl: './form-password-scaduta.component.html',
  styleUrl: '../login-screen.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormPasswordScadutaComponent extends NewPasswordForm {
  /** The user name and the expired password. */
  readonly credentials = input.required<{ username: string; password: string }>();
  /** Emits when the customer returns to the sign-in to try the new password after a lost answer. */
  readonly canceled = output<void>();

  readonly form = new QorFormGroup({
    password: this.password,
    confermapassword: this.confirmationOf('password'),
  });
  protected readonly signIn = new Sending();

  private readonly store = inject(Store);
  private readonly start = inject(SessionStart);
  private readonly loginService = inject(LoginService);
  private fingerprint = '';
  private tokens: VeskResponse<TokenReply> = {};

  protected change(): Observable<unknown> {
    this.fingerprint = getFingerprint();
    const request = {
      ...this.credentials(),
      fingerprint: this.fingerprint,
      password_new: this.password.value ?? '',
    };
    return this.sending.run(this.loginService.changePassword(request), {
      done: (tokens) => (this.tokens = tokens),
      refused: this.refused,
    });
  }

  protected proceed(): void {
    this.signIn.run(this.start.signIn(of(this.tokens), this.fingerprint, { isChosen: true }), {
      refused: (refusal) => void this.store.dispatch(new LoginFailure(readLoginErrors(refusal))),
      unanswered: () => this.store.dispatch(new LoginFailure({ apiNotReachable: true })),
    });
  }
}
