import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-info-profilo, [zel-info-profilo]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoProfiloComponent {}
