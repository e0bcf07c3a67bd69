import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-nav-item',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NavItemComponent {}
