import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-edit-privacy-profilo, [zel-edit-privacy-profilo]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPrivacyProfiloComponent {}
