import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-link-non-valido-modal, [zel-link-non-valido-modal]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkNonValidoModalComponent {}
