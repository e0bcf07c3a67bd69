import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-select-anagrafica',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectAnagraficaComponent {}
