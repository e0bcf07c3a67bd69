import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-tree-nav',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TreeNavComponent {}
