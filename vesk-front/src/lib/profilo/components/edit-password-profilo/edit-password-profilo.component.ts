import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-edit-password-profilo, [zel-edit-password-profilo]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPasswordProfiloComponent {}
