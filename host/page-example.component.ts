import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { type DetailConfig, type TableConfig, getAuth } from '@vesk-common-root/public-api';
import { VeskFrontModule } from '@vesk-front-root/public-api';

const IN_ROW = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };

/** How a page embeds widgets: by their elements, each with what it shall show. */
@Component({
  selector: 'host-page-example',
  imports: [VeskFrontModule],
  template: `
    <zel-user-status-bar />
    @if (auth().user) {
      <zel-lista-sedi [tblConfig]="sites" />
      <zel-dettaglio-sede [detailConfig]="site" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageExampleComponent {
  protected readonly auth = inject(Store).selectSignal(getAuth);
  protected readonly sites: TableConfig = {
    columns: [{ fieldRef: 'indirizzo', ...IN_ROW }],
    actions: [{ actionRef: 'gotosededetail', ...IN_ROW }],
  };
  protected readonly site: DetailConfig = { fields: [{ fieldRef: 'indirizzo' }, { fieldRef: 'pod' }] };
}
