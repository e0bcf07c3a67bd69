import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Stands at the address of a page whose settings did not come. */
@Component({
  selector: 'host-unreachable',
  template: `
    <h1>Sembra ci siano problemi di connessione al server</h1>
    <button type="button" (click)="reload()">Riprova</button>
  `,
  styles: `
    :host {
      display: block;
      padding: 48px 16px;
      text-align: center;
    }

    h1 {
      font: var(--mat-sys-title-medium);
    }

    /* As the kit's, whose script is more than the start may carry. */
    button {
      min-height: 48px;
      padding: 0 24px;
      border: 0;
      border-radius: 24px;
      background: none;
      color: var(--mat-sys-primary);
      font: var(--mat-sys-label-large);
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnreachableComponent {
  protected reload(): void {
    location.reload();
  }
}
