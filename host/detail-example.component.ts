import { ChangeDetectionStrategy, Component } from '@angular/core';
import { VeskDetailDemoComponent } from '@vesk-common-root/public-api';

/** The details of a supply, in groups. */
@Component({
  selector: 'host-detail-example',
  imports: [VeskDetailDemoComponent],
  template: `
    <h1>Un dettaglio</h1>
    <vesk-detail-demo />
  `,
  styles: `
    h1 {
      font: var(--mat-sys-title-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DetailExampleComponent {}
