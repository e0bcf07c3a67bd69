import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { VeskDetailFieldDirective } from '@vesk-common/details/directives/vesk-detail-field.directive';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followLocalSite } from '../../services/follow-local-site';

/** The site that the local side of the current supply names. */
@Component({
  selector: 'zel-dettaglio-sede, [zel-dettaglio-sede]',
  imports: [EmptyStateComponent, LoadStateComponent, VeskDetailComponent, VeskDetailFieldDirective],
  template: `
    @if (site.sede.value(); as dataSet) {
      <vesk-detail [conf]="detailConfig()" [source]="site.detailSource" [dataSet]="dataSet">
        <ng-template veskDetailField="sktee_residente">
          <div class="dalo-detail-card-item__label">Residente</div>
          <div class="dalo-detail-card-item__value">
            {{ dataSet.schedaTecnicaEeToday?.residente === 1 ? 'Sì' : 'No' }}
          </div>
        </ng-template>
      </vesk-detail>
    } @else {
      <zel-load-state [of]="site.sede">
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

  protected readonly site = followLocalSite('[sede] dettaglio', this.detailConfig);
}
