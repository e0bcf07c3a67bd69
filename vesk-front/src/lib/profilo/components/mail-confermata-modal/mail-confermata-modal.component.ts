import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-mail-confermata-modal, [zel-mail-confermata-modal]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MailConfermataModalComponent {}
