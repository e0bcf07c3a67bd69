import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-signup-page',
  template: '',
  styles: ':host { display: block; padding: 0 20px 20px }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupComponent {}
