import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { VeskDetailFieldDirective } from '@vesk-common/details/directives/vesk-detail-field.directive';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { followLocalSite } from '../../services/follow-local-site';

/** The site that `fornitura.local` in the store selects. */
@Component({
  selector: 'zel-dettaglio-sede, [zel-dettaglio-sede]',
  imports: [VeskDetailComponent, VeskDetailFieldDirective],
  template: `
    <vesk-detail
      emptyIcon="room"
      emptyState="Occorre selezionare una sede per poterne visualizzare il dettaglio."
      [conf]="detailConfig()"
      [source]="site.detailSource()"
      [dataSet]="site.sede"
    >
      <ng-template veskDetailField="sktee_residente">
        <div class="dalo-detail-card-item__label">Residente</div>
        <div class="dalo-detail-card-item__value">
          {{ site.sede.value()?.schedaTecnicaEeToday?.residente === 1 ? 'Sì' : 'No' }}
        </div>
      </ng-template>
    </vesk-detail>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioSedeComponent {
  readonly detailConfig = input<DetailConfig>();

  protected readonly site = followLocalSite('[sede] dettaglio', this.detailConfig);
}
