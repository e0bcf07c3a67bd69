import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIcon } from '@angular/material/icon';
import { MatInput } from '@angular/material/input';
import { RouterLink } from '@angular/router';
import { filter } from 'rxjs';
import { LoginErrors } from '@vesk-common/auth/store/auth.models';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { getAuth } from '@vesk-common/utils/store-keys';
import { loginRefusal } from '../../models/login-refusal';
import { LoginStatoModal } from '../../models/login-stato-modal';
import { CredentialsForm, LoginComponent } from './login.component';

/** Lines that the credentials screen shows beside the one for wrong credentials. */
interface LoginMessages {
  authenticatingUser?: boolean;
  userNotActive?: boolean;
  numberOfEmailRequestExceed?: boolean;
  missingMandatoryStickers?: boolean;
  sendingValidationMail?: boolean;
}

/** The sign-in with everything that can follow a refusal, each step a screen of its own. */
@Component({
  selector: 'zel-login-modal, [zel-login-modal]',
  imports: [MatButton, MatFormFieldModule, MatIcon, MatIconButton, MatInput, ReactiveFormsModule, RouterLink],
  templateUrl: './login-modal.component.html',
  styleUrl: './login-modal.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginModalComponent extends LoginComponent {
  /** Address of the sign-up page; without it no account can be opened here. */
  readonly urlPaginaRegistrazione = input<string>();

  readonly stato = signal(LoginStatoModal.insertCredentials);
  protected readonly statiEnum = LoginStatoModal;
  protected readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  protected readonly errors = signal<LoginMessages>({});
  protected readonly isLoading = signal(false);
  protected readonly passwordIsShown = signal(false);

  private readonly usernameField = viewChild<ElementRef<HTMLInputElement>>('usernameField');

  constructor() {
    super();
    this.useErrorsModal = false;
    effect(() => this.usernameField()?.nativeElement.focus());
    const user = this.store.select((state) => getAuth(state).user);
    const refusals = this.store.select((state) => getAuth(state).errors);
    this.subscribe(user.pipe(filter(Boolean)), () => this.dialog.closeAll());
    this.subscribe(refusals.pipe(filter(Boolean)), (errors) => this.handleRefusal(errors));
  }

  override doLogin(form: CredentialsForm, afterFormChecked?: () => void): void {
    this.errors.set({});
    super.doLogin(form, () => {
      this.isLoading.set(true);
      afterFormChecked?.();
    });
  }

  TogglePassword(): void {
    this.passwordIsShown.update((shown) => !shown);
  }

  closeModal(): void {
    if (this.isMobileApp) {
      this.stato.set(LoginStatoModal.insertCredentials);
    } else {
      this.dialog.closeAll();
    }
  }

  private handleRefusal(errors: LoginErrors): void {
    this.isLoading.set(false);
    switch (loginRefusal(errors)) {
      case 'invalidCredential':
        Object.values(this.loginForm.controls).forEach((control) =>
          control.setErrors({ invalidCredential: true }),
        );
        break;
      case 'userNotActive':
        this.errors.set({ userNotActive: true });
        break;
      case 'missingMandatoryStickers':
        this.errors.set({ missingMandatoryStickers: true });
        break;
      default:
        this.errors.set({ authenticatingUser: true });
    }
  }
}
