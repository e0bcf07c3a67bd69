import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-login-page-app',
  template: '<p>Accesso in corso...</p>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPageAppComponent {}
