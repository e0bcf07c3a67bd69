import { HttpErrorResponse } from '@angular/common/http';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIcon } from '@angular/material/icon';
// eslint-disable-next-line no-restricted-syntax -- a Sending brings Material's dialogs, which the login page loads later
import { staysOpen } from '@qor/dialog/stays-open';
import { QorTextDirective } from '@qor/text/text.directive';
import { RouterLink } from '@angular/router';
import { ScannedActionsSubject } from '@ngrx/store';
import { filter, from, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { Login, LoginSuccess } from '@vesk-common/auth/store/auth.actions';
import { LoginErrors } from '@vesk-common/auth/auth.models';
import {
  LoginRefusal,
  REASONS_WITHOUT_PASSWORD,
  REFUSAL_REASONS,
  loginRefusal,
} from '@vesk-common/auth/store/login-refusal';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { SetOAuthConfigId } from '@vesk-common/oauth/store/oauth.actions';
import { stateObservableValue } from '@vesk-common/state-utils';
import { ScriptFailureComponent } from '@vesk-common/loading/components/script-failure/script-failure.component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { getAuth, getAuthPending } from '@vesk-common/auth/session-selectors';
import { ValidazioneOtpDialogResult } from '@vesk-front/profilo/models/otp.models';
import { ValidazioneService } from '@vesk-front/profilo/services/validazione.service';
import { LoginStatoModal } from '../../models/login-stato-modal';
import { FormPasswordDimenticataComponent } from '../form-password-dimenticata/form-password-dimenticata.component';
import { FormPasswordScadutaComponent } from '../form-password-scaduta/form-password-scaduta.component';
import { FormUsernameDimenticatoComponent } from '../form-username-dimenticato/form-username-dimenticato.component';
import { LoginMailFormComponent } from './login-mail-form.component';
import { LoginPhoneFormComponent } from './login-phone-form.component';
import { LoginProvidersComponent } from './login-providers.component';
import { CredentialsForm, LoginComponent } from './login.component';

const UNEXPECTED = 'Si è verificato un errore inaspettato.';

const MESSAGES: Partial<Record<LoginRefusal, string>> = {
  ...REFUSAL_REASONS,
  invalidCredential: 'La combinazione username/password non è valida.',
  authenticatingUser: UNEXPECTED,
};

/** The sign-in form, with a screen for each step that can follow a refusal. */
@Component({
  selector: 'zel-login-modal, [zel-login-modal]',
  imports: [
    FormPasswordDimenticataComponent,
    FormPasswordScadutaComponent,
    FormRefusalComponent,
    FormUsernameDimenticatoComponent,
    LoginMailFormComponent,
    LoginPhoneFormComponent,
    LoginProvidersComponent,
    MatButton,
    MatFormFieldModule,
    MatIcon,
    MatIconButton,
    QorTextDirective,
    ReactiveFormsModule,
    RouterLink,
    ScriptFailureComponent,
  ],
  templateUrl: './login-modal.component.html',
  styleUrl: './login-modal.component.scss',
  host: { tabindex: '-1' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginModalComponent extends LoginComponent {
  /** Address of the sign-up page. Without it the form has no link to the sign-up. */
  readonly urlPaginaRegistrazione = input<string>();

  readonly stato = signal(LoginStatoModal.insertCredentials);
  protected readonly statiEnum = LoginStatoModal;
  protected readonly reasons = REFUSAL_REASONS;
  protected readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly configs = stateObservableValue(this.store.select(getConfig)).config ?? {};
  protected readonly isOAuthEnabled = injectHasModule()(MODULES.identityProviders);
  protected readonly isOAuthLoginOnly = this.isOAuthEnabled && this.configs.zelOAuthLoginOnly;

  /** True during any sign-in, and while this dialog sends a verification. */
  protected readonly isLoading = linkedSignal(this.store.selectSignal(getAuthPending));
  protected readonly passwordIsShown = signal(false);
  /** Why the last sign-in was refused. The refusal may be older than this form. */
  private readonly errors = this.store.selectSignal((state) => getAuth(state).errors);
  /** The latest error, from the sign-in or from a step after it. */
  protected readonly message = linkedSignal(() => {
    const errors = this.errors();
    const refusal = errors && loginRefusal(errors);
    return (
      refusal && (this.hasPassword() ? MESSAGES[refusal] : (REASONS_WITHOUT_PASSWORD[refusal] ?? UNEXPECTED))
    );
  });
  /** False after a sign-in through an identity provider or a link. */
  private readonly hasPassword = computed(() => this.lastLoginTry().password !== '');
  /** The address of the last verification mail. Null before the first mail. */
  protected readonly lastMailAddressSent = signal<string | null>(null);
  /** The address that the mail form shows at first. */
  protected readonly mailAddress = signal<string | null>(null);

  private readonly validazione = inject(ValidazioneService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly usernameField = viewChild<ElementRef<HTMLInputElement>>('usernameField');

  constructor() {
    super();
    this.shared.refusalHandler = this;
    const errors = this.errors();
    if (this.isLoading() || errors) {
      this.loginForm.setValue(this.lastLoginTry());
    }
    if (errors) {
      this.handleRefusal(errors);
    }
    // Each screen removes the focused button that opened it, so the focus has to move.
    effect(() => (this.stato() ? this.host : this.usernameField())?.nativeElement.focus());
    const user = this.store.select((state) => getAuth(state).user);
    this.subscribe(user.pipe(filter(Boolean)), () => this.dialog.closeAll());
    const actions = inject(ScannedActionsSubject);
    this.subscribe(actions.pipe(ofAction(Login)), (login) => this.copyCredentials(login));
    // The form stays locked, because the app starts anew after a successful sign-in.
    this.subscribe(actions.pipe(ofAction(LoginSuccess)), () => this.isLoading.set(true));
  }

  override doLogin(form: CredentialsForm, afterFormChecked?: () => void): void {
    this.message.set(undefined);
    super.doLogin(form, afterFormChecked);
  }

  /** Copies the credentials of a sign-in from another form, because the steps after a refusal send them again. */
  private copyCredentials({ username, password }: Login): void {
    this.loginForm.setValue({ username, password });
  }

  toInsertCredentialsFormState(): void {
    this.stato.set(LoginStatoModal.insertCredentials);
  }

  toMailFormState(copyMail: boolean): void {
    this.message.set(undefined);
    this.mailAddress.set(copyMail ? this.lastMailAddressSent() : null);
    this.stato.set(LoginStatoModal.insertMail);
  }

  toMailHasBeenSent(): void {
    this.stato.set(LoginStatoModal.mailHasBeenSent);
  }

  protected cancelMailForm(): void {
    this.message.set(undefined);
    if (this.lastMailAddressSent()) {
      this.toMailHasBeenSent();
    } else {
      this.toInsertCredentialsFormState();
    }
  }

  /** The new account must not be linked to the provider's user, who may be another person. */
  protected forgetProvider(): void {
    this.store.dispatch(new SetOAuthConfigId());
  }

  toForgotCredentialsFormState(): void {
    this.message.set(undefined);
    this.stato.set(LoginStatoModal.forgotCredentials);
  }

  toForgotPasswordFormState(): void {
    this.stato.set(LoginStatoModal.forgotPassword);
  }

  toForgotUsernameFormState(): void {
    this.stato.set(LoginStatoModal.forgotUsername);
  }

  showPhoneNumberForm(): void {
    this.stato.set(LoginStatoModal.changePhoneNumber);
  }

  TogglePassword(): void {
    this.passwordIsShown.update((shown) => !shown);
  }

  /** Closes the dialog that shows this form. Outside a dialog, the form returns to its first screen. */
  closeModal(): void {
    if (this.host.nativeElement.closest('mat-dialog-container')) {
      this.dialog.closeAll();
    } else {
      this.toInsertCredentialsFormState();
    }
  }

  protected phoneNumberChanged(): void {
    this.toInsertCredentialsFormState();
    this.doLogin(this.loginForm);
  }

  protected override handleRefusal(errors: LoginErrors): void {
    this.isLoading.set(false);
    const refusal = loginRefusal(errors);
    const isHandledElsewhere = (this.shared.refusalHandler ?? this) !== this;
    if (isHandledElsewhere || (!this.hasPassword() && refusal !== 'awaitActivation')) {
      return;
    }
    switch (refusal) {
      case 'verifyMail':
        return this._sendValidationEmail();
      case 'verifyPhone':
        return this._sendValidationPhone(errors.credential?.phoneNotVerified ?? '');
      case 'awaitActivation':
        return this.stato.set(LoginStatoModal.ammCondConfirmationRequired);
      case 'enterPhone':
        return this.showPhoneNumberForm();
      case 'passwordExpired':
        return this.stato.set(LoginStatoModal.passwordExpired);
      case 'invalidCredential':
      case 'incompleteCredential':
        Object.values(this.loginForm.controls).forEach((control) =>
          control.setErrors({ invalidCredential: true }),
        );
    }
  }

  /** Without an address, the server uses the one that it has stored. */
  protected _sendValidationEmail(email: string | null = null, invioForzato = false): void {
    if (this.isLoading()) {
      return;
    }
    this.message.set(undefined);
    this.isLoading.set(true);
    this.subscribe(
      this.validazione
        .sendEmailValidationLink({ email, invioForzato, ...this.lastLoginTry() })
        .pipe(staysOpen()),
      (reply) => {
        const address = reply?.data?.email ?? email;
        if (address) {
          this.isLoading.set(false);
          this.lastMailAddressSent.set(address);
          this.toMailHasBeenSent();
        } else {
          this.tellMailNotSent();
        }
      },
      (failure) => {
        this.tellMailNotSent((failure as HttpErrorResponse).error?.errors);
        if (!isRefusal(failure)) {
          this.message.set('Non sappiamo se la mail è partita: controlla la tua casella di posta.');
        }
      },
    );
  }

  private tellMailNotSent(errors?: Record<string, unknown> | null): void {
    this.isLoading.set(false);
    if (errors?.['emailRequired']) {
      this.lastMailAddressSent.set(null);
      this.stato.set(LoginStatoModal.insertMail);
    }
    if (errors?.['numberOfRequestExceed']) {
      this.message.set("Hai superato il numero massimo di richieste. Riprova tra un'ora.");
    } else if (!errors?.['emailRequired']) {
      this.message.set(
        this.stato() === LoginStatoModal.insertMail
          ? "Si è verificato un errore inaspettato nell'invio della email di validazione."
          : UNEXPECTED,
      );
    }
  }

  private _sendValidationPhone(phoneNumber: string): void {
    this.isLoading.set(true);
    const loaded = Promise.all([
      import('@vesk-front/profilo/components/validazione-otp/open-dialog-otp'),
      this.dialog.load(),
    ]);
    const closed = from(loaded).pipe(
      switchMap(([{ openDialogOtp }, dialogs]) => {
        const dialog = openDialogOtp(dialogs, {
          smsText: this.configs.zelOtpLogInMessage,
          validationType: 'OtpLogIn',
          phoneNumber,
          logIn: this.lastLoginTry(),
          gui: { showChangePhoneNumberButton: true },
        });
        dialog.componentInstance.changePhoneNumberRequest.subscribe(() => {
          dialog.close();
          this.showPhoneNumberForm();
        });
        return dialog.afterClosed();
      }),
    );
    this.subscribe(
      closed,
      (result) => {
        this.isLoading.set(false);
        if (result === ValidazioneOtpDialogResult.Verified) {
          this.doLogin(this.loginForm);
        }
      },
      // The script of the dialog could not be loaded.
      () => {
        this.isLoading.set(false);
        this.message.set(UNEXPECTED);
      },
    );
  }
}
