/*
 * Loads the VAT declaration selected in the store and shows it in the configured fields. The
 * selection and the configuration are combined into one request, so a change of either leads to a
 * new one. The answer goes to vesk-detail, which has its own text for when nothing is selected.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { injectDetail } from '@vesk-common/details/inject-detail';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { followRecord } from '@vesk-common/loading/follow-selection';
import { DichiarazioneIvaService } from '../../services/dichiarazione.service';
import { DichiarazioneIvaStore } from '../../store/dichiarazione.store';

/** The selected VAT declaration. */
@Component({
  selector: 'zel-dettaglio-dichiarazione-iva, [zel-dettaglio-dichiarazione-iva]',
  imports: [VeskDetailComponent],
  template: `
    <vesk-detail
      emptyIcon="description"
      emptyState="Occorre selezionare una dichiarazione per poterne visualizzare il dettaglio."
      [conf]="detailConfig()"
      [source]="detail.source()"
      [dataSet]="dichiarazione"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioDichiarazioneIvaComponent {
  readonly detailConfig = input<DetailConfig>();

  private readonly service = inject(DichiarazioneIvaService);
  private readonly selected = inject(Store).selectSignal(DichiarazioneIvaStore.$local$);

  protected readonly detail = injectDetail('[dichiarazione-iva] dettaglio', this.detailConfig);
  /**
   * Without a selected id or a configuration the request is undefined, and there is nothing to
   * load. The properties are part of the request, so the server is asked only for what the
   * configured fields need.
   */
  protected readonly dichiarazione = followRecord(
    computed(() => {
      const { idanagrafica, iddichiarazione } = this.selected();
      return iddichiarazione && this.detailConfig()
        ? { idanagrafica, iddichiarazione, properties: this.detail.properties() }
        : undefined;
    }),
    ({ idanagrafica, iddichiarazione, properties }) =>
      this.service.getDettaglio(idanagrafica, iddichiarazione, properties),
  );
}
