import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';

@Component({
  selector: 'zel-login-page-app, [zel-login-page-app]',
  template: `
    <h1 [attr.aria-label]="appTitle"><img src="assets/logo.svg" alt="" /></h1>
    <p>Accesso in corso...</p>
  `,
  styleUrl: './login-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPageAppComponent {
  protected readonly appTitle = inject(APP_CONFIG).appTitle;
}
