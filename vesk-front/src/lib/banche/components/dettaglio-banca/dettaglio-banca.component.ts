import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { veskResponseData } from '@vesk-common/utils/vesk-response';
import { ListaContrattiComponent } from '@vesk-front/contratto/components/lista-contratti/lista-contratti.component';
import { getSelectedBanca } from '../../../front-store-state';
import { BancheService } from '../../services/banche.service';

/** The selected bank mandate. */
@Component({
  selector: 'zel-dettaglio-banca, [zel-dettaglio-banca]',
  imports: [EmptyStateComponent, ListaContrattiComponent, LoadStateComponent, VeskDetailComponent],
  template: `
    @if (banca.value(); as dataSet) {
      <vesk-detail [conf]="detailConfig()" [source]="detailSource" [dataSet]="dataSet" />
      @if (showContrattiTable()) {
        <zel-lista-contratti
          [idBancaSelected]="dataSet.idbanca"
          [macroStati]="contrattiMacroStatiConfig()"
          [tableConfig]="tableConfig()"
        />
      }
    } @else {
      <zel-load-state [of]="banca">
        <zel-empty-state icon="account_balance">
          Occorre selezionare una banca per poterne visualizzare il dettaglio.
        </zel-empty-state>
      </zel-load-state>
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
  /** Of the contracts that the mandate pays. */
  readonly tableConfig = input<TableConfig>();
  readonly contrattiMacroStatiConfig = input<number[] | null>();
  readonly showContrattiTable = input<boolean | null>(false);

  private readonly banche = inject(BancheService);

  protected readonly detailSource = inject(DetailSourceConfigService).getSource('[banche] dettaglio');
  protected readonly banca = followSelection(inject(Store).selectSignal(getSelectedBanca), (id) =>
    veskResponseData(this.banche.getBanca(id)),
  );
}
