import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { DetailConfig, mapDetailSourceFields } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { prepareParamsFromDetail } from '@vesk-common/utils/graph-ql-utils';
import { getAuth } from '@vesk-common/utils/store-keys';
import { getFornitura } from '../../../front-store-state';
import { ContrattiService } from '../../services/contratti.service';

const MONTHLY_CHARGE = 'fen-hva-x-010';

/** The contract line that the local side of the current supply names. */
@Component({
  selector: 'zel-dettaglio-contratto, [zel-dettaglio-contratto]',
  imports: [EmptyStateComponent, LoadStateComponent, VeskDetailComponent],
  template: `
    @if (contratto.value(); as dataSet) {
      <vesk-detail [conf]="detailConfig()" [source]="detailSource()" [dataSet]="dataSet" />
    } @else {
      <zel-load-state [of]="contratto">
        <zel-empty-state icon="class">
          Occorre selezionare un contratto per poterne visualizzare il dettaglio.
        </zel-empty-state>
      </zel-load-state>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioContrattoComponent {
  readonly detailConfig = input<DetailConfig>();

  private readonly store = inject(Store);
  private readonly contratti = inject(ContrattiService);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly source = inject(DetailSourceConfigService).getSource('[contratto] dettaglio');
  private readonly hasCharge = toSignal(inject(ModuliService).hasModulo(MONTHLY_CHARGE));
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly fornitura = this.store.selectSignal(getFornitura);

  /** A source belongs to all its users: what this one leaves out, it leaves out of a copy. */
  protected readonly detailSource = computed(
    () =>
      this.source && {
        ...this.source,
        fields: this.source.fields.filter(
          ({ fieldRef }) => fieldRef !== 'currentCarica' || !this.isMobileApp || this.hasCharge(),
        ),
      },
  );

  protected readonly contratto = followSelection(
    () => {
      this.auth();
      const { idRigaContratto } = this.fornitura().local;
      const [conf, source] = [this.detailConfig(), this.detailSource()];
      return idRigaContratto && conf && source
        ? {
            idRigaContratto,
            properties: prepareParamsFromDetail(conf, mapDetailSourceFields(source.fields)),
          }
        : undefined;
    },
    ({ idRigaContratto, properties }) => this.contratti.getDettaglio(idRigaContratto, properties),
  );
}
