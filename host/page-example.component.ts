import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, resource } from '@angular/core';
import { Store } from '@ngrx/store';
import { type DetailConfig, type TableConfig, getAuth } from '@vesk-common-root/public-api';
import { VeskFrontModule } from '@vesk-front-root/public-api';
import { loadWidget } from '@vesk-front-root/start/public-api';

const IN_ROW = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };

/** How a page embeds widgets: most by their elements, those of `LazyModules` by their names. */
@Component({
  selector: 'host-page-example',
  imports: [NgComponentOutlet, VeskFrontModule],
  template: `
    <h1>Una pagina</h1>
    <zel-user-status-bar />
    @if (auth().user) {
      <zel-lista-sedi [tblConfig]="sites" />
      <zel-dettaglio-sede [detailConfig]="site" />
      @if (banks.hasValue()) {
        <ng-container *ngComponentOutlet="banks.value().component; inputs: { tableConfig: accounts }" />
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 12px;
    }

    h1 {
      font: var(--mat-sys-title-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageExampleComponent {
  protected readonly auth = inject(Store).selectSignal(getAuth);
  protected readonly sites: TableConfig = {
    columns: [
      { fieldRef: 'indirizzo', ...IN_ROW },
      { fieldRef: 'tipiSede', ...IN_ROW },
    ],
    actions: [{ actionRef: 'gotosededetail', ...IN_ROW }],
  };
  protected readonly site: DetailConfig = {
    fields: [{ fieldRef: 'indirizzo' }, { fieldRef: 'tipiSede' }, { fieldRef: 'pod' }, { fieldRef: 'pdr' }],
  };
  protected readonly banks = resource({ loader: () => loadWidget('zel-table-banche') });
  protected readonly accounts: TableConfig = {
    columns: [
      { fieldRef: 'descrizioneAbi', ...IN_ROW },
      { fieldRef: 'iban', ...IN_ROW },
    ],
  };
}
