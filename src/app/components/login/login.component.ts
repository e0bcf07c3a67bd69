import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LoginModalComponent } from '@vesk-front/auth/components/login/login-modal.component';

/** The sign-in form without the logo and background of the login page. */
@Component({
  selector: 'zel-login-app, [zel-login-app]',
  imports: [LoginModalComponent],
  template: '<zel-login-modal urlPaginaRegistrazione="/signup" />',
  styles: ':host { display: block; padding: 130px 20px 20px }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginAppComponent {}
