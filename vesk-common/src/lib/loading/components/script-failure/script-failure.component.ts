import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { PageLocation } from '../../../page/page-location.service';

/** For the `@error` of a `@defer` block. The browser tries to load the block's scripts again only after a reload. */
@Component({
  selector: 'zel-script-failure',
  imports: [MatButton],
  template: `
    <p>Si è verificato un errore inatteso</p>
    <button matButton type="button" (click)="page.reload()">Riprova</button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      color: var(--mat-sys-on-surface-variant);
      font: var(--mat-sys-body-medium);
    }
  `,
  host: { role: 'alert' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScriptFailureComponent {
  protected readonly page = inject(PageLocation);
}
