import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { DetailConfig, mapDetailSourceFields } from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { prepareParamsFromDetail } from '@vesk-common/utils/graph-ql-utils';
import { DichiarazioneIvaService } from '../../services/dichiarazione.service';
import { DichiarazioneIvaStore } from '../../store/dichiarazione.store';

/** The VAT declaration that a list or a link has opened. */
@Component({
  selector: 'zel-dettaglio-dichiarazione-iva, [zel-dettaglio-dichiarazione-iva]',
  imports: [EmptyStateComponent, LoadStateComponent, VeskDetailComponent],
  template: `
    @if (dichiarazione.value()?.at(0); as dataSet) {
      <vesk-detail [conf]="detailConfig()" [source]="detailSource" [dataSet]="dataSet" />
    } @else {
      <zel-load-state [of]="dichiarazione">
        <zel-empty-state icon="description">
          Occorre selezionare una dichiarazione per poterne visualizzare il dettaglio.
        </zel-empty-state>
      </zel-load-state>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioDichiarazioneIvaComponent {
  readonly detailConfig = input<DetailConfig>();

  private readonly service = inject(DichiarazioneIvaService);
  private readonly selected = inject(Store).selectSignal(DichiarazioneIvaStore.$local$);

  protected readonly detailSource = inject(DetailSourceConfigService).getSource(
    '[dichiarazione-iva] dettaglio',
  );
  /** A list, since the server may not have it. */
  protected readonly dichiarazione = followSelection(
    computed(() => {
      const { idanagrafica, iddichiarazione } = this.selected();
      const conf = this.detailConfig();
      return iddichiarazione && conf ? { idanagrafica, iddichiarazione, conf } : undefined;
    }),
    ({ idanagrafica, iddichiarazione, conf }) => {
      const fields = mapDetailSourceFields(this.detailSource?.fields ?? []);
      return this.service
        .getDettaglio(idanagrafica, iddichiarazione, prepareParamsFromDetail(conf, fields))
        .pipe(map((found) => (found ? [found] : [])));
    },
  );
}
