import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-user-status-box',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserStatusBoxComponent {}
