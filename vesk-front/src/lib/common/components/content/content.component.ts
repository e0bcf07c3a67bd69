import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Lets host pages place content of their own among the widgets. */
@Component({
  selector: 'zel-content, [zel-content]',
  template: '<ng-content />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentComponent {}
