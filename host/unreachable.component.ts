import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Shown in place of a page whose settings failed to load. */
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

    /* Looks like a Material button, whose script is too large for the start. */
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
