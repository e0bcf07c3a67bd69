import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-edit-info-profilo, [zel-edit-info-profilo]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditInfoProfiloComponent {}
