import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { defer, map, tap } from 'rxjs';
import { LoginService } from '@vesk-common/auth/providers/login.service';
import { LoginFailure, LoginSuccess, SetFingerprint } from '@vesk-common/auth/store/auth.actions';
import { TokenReply } from '@vesk-common/auth/store/auth.models';
import { defaultAnagrafica, openSession, readLoginErrors } from '@vesk-common/auth/store/sign-in';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { getFingerprint } from '@vesk-common/utils/fingerprint';
import { BaseComponentEnum } from '@vesk-common/utils/state-component';
import { VeskResponse } from '@vesk-common/utils/vesk-response';
import { NewPasswordFieldsComponent } from '@vesk-front/profilo/components/new-password-form/new-password-fields.component';
import { NewPasswordForm } from '@vesk-front/profilo/components/new-password-form/new-password-form';
import { PasswordChangeErrors, passwordErrorsHandler } from '@vesk-front/profilo/models/password-errors';

/** Replaces an expired password, and signs in with the tokens that the change brings. */
@Component({
  selector: 'zel-form-password-scaduta, [zel-form-password-scaduta]',
  imports: [
    ErrorFeebackIconComponent,
    SuccessFeebackIconComponent,
    FormRefusalComponent,
    MatButton,
    NewPasswordFieldsComponent,
  ],
  templateUrl: './form-password-scaduta.component.html',
  styleUrl: '../login-screen.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormPasswordScadutaComponent extends NewPasswordForm {
  /** The refused attempt, with the expired password. */
  readonly credentials = input.required<{ username: string; password: string }>();

  protected readonly stati = BaseComponentEnum;
  protected readonly form = new FormGroup({
    password: this.password,
    confermapassword: this.confirmationOf('password'),
  });

  private readonly store = inject(Store);
  private readonly authHttp = inject(AuthHttpService);
  private readonly loginService = inject(LoginService);
  private fingerprint = '';
  private tokens: VeskResponse<TokenReply> = {};

  protected onFormSubmit(): void {
    this.send(
      this.form,
      () => {
        this.fingerprint = getFingerprint();
        return this.loginService
          .changePassword({
            ...this.credentials(),
            fingerprint: this.fingerprint,
            password_new: this.password.value ?? '',
          })
          .pipe(
            tap((reply) => (this.tokens = reply)),
            map(() => true),
          );
      },
      (errors?: PasswordChangeErrors) => passwordErrorsHandler(errors, this.password),
    );
  }

  protected proceed(): void {
    this.isLoading.set(true);
    // The token refresh repeats the fingerprint that these tokens were given for.
    this.store.dispatch(new SetFingerprint(this.fingerprint));
    this.subscribe(
      defer(() => openSession(this.authHttp, this.tokens)),
      (session) =>
        this.store.dispatch(
          new LoginSuccess(session.userInfo, session.anagrafiche, defaultAnagrafica(session)),
        ),
      (failure) => {
        this.isLoading.set(false);
        this.store.dispatch(new LoginFailure(readLoginErrors(failure)));
      },
    );
  }
}
