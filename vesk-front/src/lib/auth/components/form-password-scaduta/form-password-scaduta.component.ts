import { HttpErrorResponse } from '@angular/common/http';
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { Store } from '@ngrx/store';
import { defer } from 'rxjs';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { LoginService } from '@vesk-common/auth/providers/login.service';
import { LoginFailure, LoginSuccess, SetFingerprint } from '@vesk-common/auth/store/auth.actions';
import { TokenReply } from '@vesk-common/auth/store/auth.models';
import { defaultAnagrafica, openSession, readLoginErrors } from '@vesk-common/auth/store/sign-in';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { getFingerprint } from '@vesk-common/utils/fingerprint';
import { BaseComponentEnum } from '@vesk-common/utils/state-component';
import { VeskResponse } from '@vesk-common/utils/vesk-response';
import { createFormControlDependency } from '@vesk-common/validators/create-dependency';
import { equalsValidator } from '@vesk-common/validators/equals-validator';
import { markAllAsDirtyAndTouched } from '@vesk-common-root/extensions/operators/mark-all-as-dirty-and-touched';
import { NewPasswordFieldComponent } from '@vesk-front/profilo/components/new-password-field/new-password-field.component';
import { getFormGroupErrors, passwordErrorsHandler } from '@vesk-front/profilo/models/password-errors';
import { passwordPolicyValidator } from '@vesk-front/profilo/services/password-policy.validator';
import { RegistrazioneService } from '@vesk-front/profilo/services/registrazione.service';

/** Replaces an expired password, and signs in with the tokens that the change brings. */
@Component({
  selector: 'zel-form-password-scaduta, [zel-form-password-scaduta]',
  imports: [
    ErrorFeebackIconComponent,
    SuccessFeebackIconComponent,
    DaloErrorMessageDirective,
    FormRefusalComponent,
    MatButton,
    MatFormFieldModule,
    MatInput,
    NewPasswordFieldComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './form-password-scaduta.component.html',
  styleUrl: '../login-screen.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormPasswordScadutaComponent extends ReactiveComponent {
  /** The refused attempt, with the expired password. */
  readonly credentials = input.required<{ username: string; password: string }>();

  protected readonly stato = signal(BaseComponentEnum.insert);
  protected readonly stati = BaseComponentEnum;
  protected readonly isLoading = signal(false);
  /** Nobody knows whether the password was changed. */
  protected readonly connectionFailed = signal(false);
  protected readonly form = new FormGroup({
    password: new FormControl<string | null>(
      null,
      Validators.required,
      passwordPolicyValidator(inject(RegistrazioneService)),
    ),
    confermapassword: new FormControl<string | null>(null, [
      Validators.required,
      equalsValidator('password'),
    ]),
  });

  private readonly store = inject(Store);
  private readonly authHttp = inject(AuthHttpService);
  private readonly loginService = inject(LoginService);
  private fingerprint = '';
  private tokens: VeskResponse<TokenReply> = {};

  constructor() {
    super();
    const { password, confermapassword } = this.form.controls;
    this.subscribe(createFormControlDependency(confermapassword, password));
  }

  protected onFormSubmit(): void {
    markAllAsDirtyAndTouched(this.form);
    // Not the form's own status: that one is neither valid nor invalid while the server checks the password.
    const errors = getFormGroupErrors(this.form).join();
    // Who only had to wait may send the same password again.
    if (this.isLoading() || (errors && errors !== 'password_minutesBetweenPasswordChanges')) {
      return;
    }
    this.isLoading.set(true);
    this.connectionFailed.set(false);
    this.fingerprint = getFingerprint();
    const { password } = this.form.controls;
    this.subscribe(
      this.loginService.changePassword({
        ...this.credentials(),
        fingerprint: this.fingerprint,
        password_new: password.value ?? '',
      }),
      (reply) => {
        this.isLoading.set(false);
        this.tokens = reply;
        this.stato.set(BaseComponentEnum.success);
      },
      (failure) => {
        this.isLoading.set(false);
        if (!isRefusal(failure)) {
          this.connectionFailed.set(true);
        } else if (!passwordErrorsHandler((failure as HttpErrorResponse).error?.errors, password)) {
          this.stato.set(BaseComponentEnum.error);
        }
      },
    );
  }

  protected retry(): void {
    this.stato.set(BaseComponentEnum.insert);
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
