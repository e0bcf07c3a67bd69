import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-edit-canali-contatto-profilo, [zel-edit-canali-contatto-profilo]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditCanaliContattoProfiloComponent {}
