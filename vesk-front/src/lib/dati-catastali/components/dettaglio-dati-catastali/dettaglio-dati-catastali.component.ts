import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followLocalSite } from '@vesk-front/sede/services/follow-local-site';
import { DECLARATION_STATE } from '../../models/dichiarazione-catastale';
import { DichiarazioniCatastaliService } from '../../services/dichiarazioni-catastali.service';

/** The site that the local side of the current supply names, with what was declared of it. */
@Component({
  selector: 'zel-dettaglio-dati-catastali, [zel-dettaglio-dati-catastali]',
  imports: [EmptyStateComponent, LoadStateComponent, VeskDetailComponent],
  template: `
    @if (site.sede.value(); as dataSet) {
      <vesk-detail [conf]="detailConfig()" [source]="site.detailSource" [dataSet]="dataSet" />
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
export class DettaglioDatiCatastaliComponent {
  readonly detailConfig = input<DetailConfig>();

  protected readonly site = followLocalSite(
    '[dati-catastali] dettaglio',
    this.detailConfig,
    DECLARATION_STATE,
  );

  constructor() {
    inject(DichiarazioniCatastaliService)
      .changed$.pipe(takeUntilDestroyed())
      .subscribe(() => this.site.sede.reload());
  }
}
