import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-bottom-nav',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BottomNavComponent {}
