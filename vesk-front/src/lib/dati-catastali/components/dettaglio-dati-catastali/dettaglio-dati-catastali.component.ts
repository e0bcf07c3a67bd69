/*
 * Shows the selected site in a detail view, laid out by the configuration that the page binds. One
 * helper follows the site and supplies both the source and the record for the template.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { followLocalSite } from '@vesk-front/sede/services/follow-local-site';
import { DECLARATION_STATE } from '../../models/dichiarazione-catastale';

/** The selected site with its cadastral declaration. */
@Component({
  selector: 'zel-dettaglio-dati-catastali, [zel-dettaglio-dati-catastali]',
  imports: [VeskDetailComponent],
  template: `
    <vesk-detail
      emptyIcon="room"
      emptyState="Occorre selezionare una sede per poterne visualizzare il dettaglio."
      [conf]="detailConfig()"
      [source]="site.detailSource()"
      [dataSet]="site.sede"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioDatiCatastaliComponent {
  readonly detailConfig = input<DetailConfig>();

  /**
   * The input is passed as a signal, not as its value, because inputs aren't set yet when the
   * fields are initialised.
   */
  protected readonly site = followLocalSite(
    '[dati-catastali] dettaglio',
    this.detailConfig,
    DECLARATION_STATE,
  );
}
