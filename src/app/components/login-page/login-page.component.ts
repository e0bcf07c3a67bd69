import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { getOAuthLoading } from '@vesk-common/auth/session-selectors';
import { LoginModalComponent } from '@vesk-front/auth/components/login/login-modal.component';

/** The login page. While the answer of an identity provider is checked, it shows a message instead of the form. */
@Component({
  selector: 'zel-login-page-app, [zel-login-page-app]',
  imports: [LoginModalComponent],
  template: `
    <h1 class="app-brand-page__logo" [attr.aria-label]="appTitle"><img src="assets/logo.svg" alt="" /></h1>
    @if (isLoggingOAuth()) {
      <p role="status">Accesso in corso...</p>
    }
    <!-- Always created, because it tells how the provider's sign-in has ended. -->
    <zel-login-modal urlPaginaRegistrazione="/signup" [class.waiting]="isLoggingOAuth()" />
  `,
  styleUrl: './login-page.component.scss',
  host: { class: 'app-brand-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPageAppComponent {
  protected readonly appTitle = inject(APP_CONFIG).appTitle;
  protected readonly isLoggingOAuth = inject(Store).selectSignal(getOAuthLoading);
}
