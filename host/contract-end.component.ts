import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

const ENDS = {
  fatto: ['Il contratto è completo', 'A breve riceverai una mail con il contratto in allegato.'],
  email: [
    'Manca la tua conferma',
    'Apri il link che ti abbiamo inviato via email per completare il contratto.',
  ],
  firma: ['Manca la tua firma', 'Firma il contratto con il link che riceverai via email.'],
};

/** The page after a finished enrollment. Its address says what the customer still has to confirm. */
@Component({
  selector: 'host-contract-end',
  template: `
    <h1>{{ end()[0] }}</h1>
    <p>{{ end()[1] }}</p>
  `,
  styles: `
    :host {
      display: block;
      padding: 48px 16px;
      text-align: center;
    }

    h1 {
      margin: 0 0 12px;
      font: var(--mat-sys-headline-small);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractEndComponent {
  readonly manca = input<string>();
  protected readonly end = computed(() => ENDS[this.manca() as 'email' | 'firma'] ?? ENDS.fatto);
}
