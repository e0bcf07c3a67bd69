import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { VeskDetailFieldDirective } from '@vesk-common/details/directives/vesk-detail-field.directive';
import { DetailConfig, mapDetailSourceFields } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { prepareParamsFromDetail } from '@vesk-common/utils/graph-ql-utils';
import { getFornitura } from '../../../front-store-state';
import { SediService } from '../../services/sedi.service';

/** The site that the local side of the current supply names. */
@Component({
  selector: 'zel-dettaglio-sede, [zel-dettaglio-sede]',
  imports: [EmptyStateComponent, LoadStateComponent, VeskDetailComponent, VeskDetailFieldDirective],
  template: `
    @if (sede.value(); as dataSet) {
      <vesk-detail [conf]="detailConfig()" [source]="detailSource" [dataSet]="dataSet">
        <ng-template veskDetailField="sktee_residente">
          <div class="dalo-detail-card-item__label">Residente</div>
          <div class="dalo-detail-card-item__value">
            {{ dataSet.schedaTecnicaEeToday?.residente === 1 ? 'Sì' : 'No' }}
          </div>
        </ng-template>
      </vesk-detail>
    } @else {
      <zel-load-state [of]="sede">
        <zel-empty-state icon="room">
          Occorre selezionare una sede per poterne visualizzare il dettaglio.
        </zel-empty-state>
      </zel-load-state>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioSedeComponent {
  readonly detailConfig = input<DetailConfig>();

  private readonly sedi = inject(SediService);
  private readonly fornitura = inject(Store).selectSignal(getFornitura);

  protected readonly detailSource = inject(DetailSourceConfigService).getSource('[sede] dettaglio');

  protected readonly sede = followSelection(
    () => {
      const { idSede } = this.fornitura().local;
      const [conf, source] = [this.detailConfig(), this.detailSource];
      return idSede && conf && source
        ? { idSede, properties: prepareParamsFromDetail(conf, mapDetailSourceFields(source.fields)) }
        : undefined;
    },
    ({ idSede, properties }) => this.sedi.getDettaglio(idSede, properties),
  );
}
