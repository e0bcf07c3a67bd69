import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-inserimento-nuova-password-modal, [zel-inserimento-nuova-password-modal]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoNuovaPasswordModalComponent {}
