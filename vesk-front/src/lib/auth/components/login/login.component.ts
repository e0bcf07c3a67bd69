/*
 * Dispatches sign-ins with a username and password, and decides how a refusal is shown.
 * `doLogin()` sends the form to the store, and the outcome returns through the stream of scanned
 * actions, which also carries the sign-ins of other forms. Because several forms can exist at
 * once, they share `LastLoginTry`, which holds the last credentials and the one form that is in
 * charge of refusals. A refusal with a next step opens the login dialog if a password is known;
 * otherwise a notice tells the reason.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  booleanAttribute,
  inject,
  input,
} from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { from } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { Login, LoginClearErrors, LoginFailure } from '@vesk-common/auth/store/auth.actions';
import { hasNextStep, loginRefusal } from '@vesk-common/auth/store/login-refusal';
import { LoginErrors } from '@vesk-common/auth/auth.models';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { getFingerprint } from '@vesk-common/auth/fingerprint';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { LastLoginTry } from '../../services/last-login-try.service';
import type { LoginModalComponent } from './login-modal.component';

export type CredentialsForm = FormGroup<{ username: FormControl<string>; password: FormControl<string> }>;

/** The plain sign-in form. The login dialog extends it. */
@Component({
  selector: 'zel-login, [zel-login]',
  imports: [MatButton, MatFormFieldModule, MatInput, MatProgressSpinner, ReactiveFormsModule],
  templateUrl: './login.component.html',
  styleUrls: ['../login-screen.scss', './login.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginComponent extends ReactiveComponent {
  /** Tags that the customer must carry to sign in here. */
  readonly stickers = input<StickersSelection>();
  /** True shows all fields in one row. */
  readonly inlineForm = input(false, { transform: booleanAttribute });

  readonly loginForm: CredentialsForm = new FormGroup({
    username: new FormControl('', { nonNullable: true, validators: Validators.required }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  protected readonly store = inject(Store);
  protected readonly dialog = inject(LazyDialog);
  protected readonly auth = this.store.selectSignal(getAuth);
  protected readonly shared = inject(LastLoginTry);
  /** The credentials of the last sign-in, because the steps after a refusal send them again. */
  protected readonly lastLoginTry = this.shared.credentials;
  private readonly tellRefusal = lazyNotice(() =>
    import('./invalid-credentials-modal.component').then((m) => m.InvalidCredentialsModalComponent),
  );

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => {
      this.stopHandling();
      // Otherwise the next form would show the refusal again.
      this.store.dispatch(new LoginClearErrors());
    });
    const actions = inject(ScannedActionsSubject);
    // Scanned actions arrive after the reducers have run, so the store already holds the new state
    // when the refusal is handled.
    this.subscribe(actions.pipe(ofAction(LoginFailure)), ({ payload }) => this.handleRefusal(payload));
    this.subscribe(actions.pipe(ofAction(Login)), ({ username, password }) =>
      this.lastLoginTry.set({ username, password }),
    );
  }

  get user(): { username: string; password: string } {
    return this.loginForm.getRawValue();
  }

  /**
   * Ignores the call while a sign-in is pending, so a double click sends one request. The trimmed
   * name is written back before the check: "maria " is sent as "maria", and a name of spaces only
   * becomes empty and fails `required`. The password keeps its spaces. `afterFormChecked` runs
   * only for a valid form, just before the dispatch.
   */
  doLogin(form: CredentialsForm, afterFormChecked?: () => void): void {
    if (this.auth().pending) {
      return;
    }
    const { username: typed, password } = form.getRawValue();
    const username = typed.trim();
    // Removes the errors of an earlier refusal, and the space that phones add to a suggested word.
    form.setValue({ username, password });
    if (form.invalid) {
      return;
    }
    afterFormChecked?.();
    this.store.dispatch(new Login(username, password, getFingerprint(), null, this.stickers()));
  }

  protected recoverCredentials(): void {
    this.openRecovery((login) => login.toForgotCredentialsFormState());
  }

  /**
   * Stays silent if a form is already in charge, even if it is this one. When two plain forms
   * receive the same refusal, the first takes charge in `openRecovery()` at once, and the second
   * returns here.
   */
  protected handleRefusal(errors: LoginErrors): void {
    if (this.shared.refusalHandler) {
      return;
    }
    // Without a password the next steps would have nothing to send again, so even an expired
    // password is then only told in a notice.
    if (this.lastLoginTry().password && hasNextStep(loginRefusal(errors))) {
      this.openRecovery();
    } else {
      this.showRefusal(errors);
    }
  }

  private showRefusal(errors: LoginErrors): void {
    void this.tellRefusal(errors, { width: undefined, disableClose: true });
  }

  /** Opens the login dialog, which has the screens after a refusal and those for forgotten credentials. */
  private openRecovery(begin?: (login: LoginModalComponent) => void): void {
    // Checks for this form only. If another form is in charge, this one takes its place.
    if (this.shared.refusalHandler === this) {
      return;
    }
    // Must be set before the script of the dialog has loaded, or a second refusal in the meantime
    // would open a second dialog.
    this.shared.refusalHandler = this;
    const opened = this.dialog.open(
      () => import('./login-modal.component').then((m) => m.LoginModalComponent),
      { width: '420px', ariaLabel: 'Login' },
    );
    this.subscribe(
      from(opened),
      (dialog) => {
        // Hands on the required tags, so that a sign-in from the dialog asks for the same ones.
        dialog.componentRef?.setInput('stickers', this.stickers());
        begin?.(dialog.componentInstance);
      },
      // The script of the dialog could not be loaded.
      () => {
        // Without this, `handleRefusal()` would ignore all later refusals, although no dialog is
        // there to show them.
        this.stopHandling();
        this.showRefusal({ apiNotReachable: true });
      },
    );
  }

  /**
   * Gives up the role only if this form holds it, so destroying one form does not take it from
   * another.
   */
  private stopHandling(): void {
    if (this.shared.refusalHandler === this) {
      this.shared.refusalHandler = undefined;
    }
  }
}
