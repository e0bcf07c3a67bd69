/*
 * Shows one contract line and reads it again when the selection, the session or the needed
 * properties change. `detail` turns the configuration into the fields to show and the properties
 * that they need. `contratto` joins those properties with the selected id into a request, which
 * `followRecord` hands to the service.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { injectDetail } from '@vesk-common/details/inject-detail';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { followRecord } from '@vesk-common/loading/follow-selection';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { getFornitura } from '../../../front-store-state';
import { ContrattiService } from '../../services/contratti.service';

/** The contract line that `fornitura.local` in the store selects. */
@Component({
  selector: 'zel-dettaglio-contratto, [zel-dettaglio-contratto]',
  imports: [VeskDetailComponent],
  template: `
    <vesk-detail
      emptyIcon="class"
      emptyState="Occorre selezionare un contratto per poterne visualizzare il dettaglio."
      [conf]="detailConfig()"
      [source]="detail.source()"
      [dataSet]="contratto"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioContrattoComponent {
  readonly detailConfig = input<DetailConfig>();

  private readonly store = inject(Store);
  private readonly contratti = inject(ContrattiService);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  /**
   * Undefined until the module service emits, which counts as off in the phone app.
   */
  private readonly hasCharge = toSignal(inject(ModuliService).hasModulo(MODULES.monthlyCharge));
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly fornitura = this.store.selectSignal(getFornitura);

  /** The phone app hides the monthly charge while its module is off. */
  protected readonly detail = injectDetail('[contratto] dettaglio', this.detailConfig, (source) => ({
    ...source,
    fields: source.fields.filter(
      ({ fieldRef }) => fieldRef !== 'currentCarica' || !this.isMobileApp || this.hasCharge(),
    ),
  }));

  protected readonly contratto = followRecord(
    () => {
      // The value isn't used. Reading the signal makes a change of the session lead to a new
      // request.
      this.auth();
      const { idRigaContratto } = this.fornitura().local;
      // A site has no `idRigaContratto`, so selecting one gives undefined and nothing is read. The
      // properties belong to the filtered fields, so a hidden monthly charge isn't requested
      // either.
      return idRigaContratto && this.detailConfig()
        ? { idRigaContratto, properties: this.detail.properties() }
        : undefined;
    },
    ({ idRigaContratto, properties }) => this.contratti.getDettaglio(idRigaContratto, properties),
  );
}
