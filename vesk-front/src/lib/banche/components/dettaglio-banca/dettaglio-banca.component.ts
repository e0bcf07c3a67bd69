/*
 * Follows the bank id selected in the store, loads that mandate and shows it in a detail view,
 * with an optional table of contracts below. The table appears once the mandate has loaded and the
 * page has asked for it. It takes its bank id from the loaded record and not from the store, so
 * the contracts belong to the mandate on display.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followRecord } from '@vesk-common/loading/follow-selection';
import { veskResponseData } from '@vesk-common/http/vesk-response';
import { ListaContrattiComponent } from '@vesk-front/contratto/components/lista-contratti/lista-contratti.component';
import { getSelectedBanca } from '../../../front-store-state';
import { BancheService } from '../../services/banche.service';

/** The selected bank mandate, and the contracts that it pays. */
@Component({
  selector: 'zel-dettaglio-banca, [zel-dettaglio-banca]',
  imports: [ListaContrattiComponent, VeskDetailComponent],
  template: `
    <vesk-detail
      emptyIcon="account_balance"
      emptyState="Occorre selezionare una banca per poterne visualizzare il dettaglio."
      [conf]="detailConfig()"
      [source]="detailSource"
      [dataSet]="banca"
    />
    @let mandate = banca.value();
    @if (mandate && showContrattiTable()) {
      <zel-lista-contratti
        [idBancaSelected]="mandate.idbanca"
        [macroStati]="contrattiMacroStatiConfig()"
        [tableConfig]="tableConfig()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioBancaComponent {
  readonly detailConfig = input<DetailConfig>();
  /** For the table of the contracts. */
  readonly tableConfig = input<TableConfig>();
  /**
   * Handed unchanged to the table of contracts, like the table configuration; the detail view
   * doesn't use it.
   */
  readonly contrattiMacroStatiConfig = input<number[] | null>();
  /**
   * Null counts as false, so the contracts stay hidden unless the page sets this to true.
   */
  readonly showContrattiTable = input<boolean | null>(false);

  private readonly banche = inject(BancheService);

  protected readonly detailSource = inject(DetailSourceConfigService).getSource('[banche] dettaglio');
  /**
   * The id comes from the store, so this widget needs no reference to the table in which the
   * mandate was chosen.
   */
  protected readonly banca = followRecord(inject(Store).selectSignal(getSelectedBanca), (id) =>
    veskResponseData(this.banche.getBanca(id)),
  );
}
