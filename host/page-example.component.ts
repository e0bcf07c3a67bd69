import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { DetailConfig, TableConfig } from '@vesk-common-root/public-api';
import { VeskFrontModule } from '@vesk-front-root/public-api';

const IN_ROW = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };

/** How a page embeds widgets: by their elements, each with what it shall show. */
@Component({
  selector: 'host-page-example',
  imports: [VeskFrontModule],
  template: `
    <zel-user-status-bar />
    <zel-lista-sedi [tblConfig]="sites" />
    <zel-dettaglio-sede [detailConfig]="site" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageExampleComponent {
  protected readonly sites: TableConfig = {
    columns: [{ fieldRef: 'indirizzo', ...IN_ROW }],
    actions: [{ actionRef: 'gotosededetail', ...IN_ROW }],
  };
  protected readonly site: DetailConfig = { fields: [{ fieldRef: 'indirizzo' }, { fieldRef: 'pod' }] };
}
