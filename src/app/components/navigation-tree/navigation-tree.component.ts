import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-navigation-tree',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NavigationTreeComponent {}
