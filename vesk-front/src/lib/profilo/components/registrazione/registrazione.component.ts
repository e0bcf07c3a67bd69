import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-registrazione, [zel-registrazione]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrazioneComponent {}
