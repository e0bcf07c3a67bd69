import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { DetailConfig, mapDetailSourceFields } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { prepareParamsFromDetail } from '@vesk-common/utils/graph-ql-utils';
import { ListaContrattiComponent } from '@vesk-front/contratto/components/lista-contratti/lista-contratti.component';
import { getSelectedCreditcard } from '../../../front-store-state';
import { CreditcardService } from '../../services/creditcard.service';

/** The selected card, and what it pays. */
@Component({
  selector: 'zel-creditcard-detail, [zel-creditcard-detail]',
  imports: [EmptyStateComponent, ListaContrattiComponent, LoadStateComponent, VeskDetailComponent],
  template: `
    @if (creditcard.value(); as dataSet) {
      <vesk-detail [conf]="detailConfig()" [source]="detailSource" [dataSet]="dataSet" />
      @if (showContrattiTable()) {
        <zel-lista-contratti
          [idCreditcardSelected]="dataSet.id"
          [macroStati]="contrattiMacroStatiConfig()"
          [tableConfig]="tableConfig()"
        />
      }
    } @else {
      <zel-load-state [of]="creditcard">
        <zel-empty-state icon="credit_card">
          Occorre selezionare una carta per poterne visualizzare il dettaglio.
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
export class CreditcardDetailComponent {
  readonly detailConfig = input<DetailConfig>();
  /** Of the contracts that the card pays. */
  readonly tableConfig = input<TableConfig>();
  readonly contrattiMacroStatiConfig = input<number[] | null>();
  readonly showContrattiTable = input<boolean | null>(false);

  private readonly service = inject(CreditcardService);
  private readonly selected = inject(Store).selectSignal(getSelectedCreditcard);

  protected readonly detailSource = inject(DetailSourceConfigService).getSource('[creditcard] detail');
  protected readonly creditcard = followSelection(
    computed(() => {
      const [id, conf] = [this.selected(), this.detailConfig()];
      return id && conf ? { id, conf } : undefined;
    }),
    ({ id, conf }) => {
      const fields = mapDetailSourceFields(this.detailSource?.fields ?? []);
      return this.service.getDetail(id, prepareParamsFromDetail(conf, fields));
    },
  );
}
