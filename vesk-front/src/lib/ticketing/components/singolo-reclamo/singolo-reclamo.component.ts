import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followRecord, mapLoaded } from '@vesk-common/loading/follow-selection';
import { ReclamoFormConfig } from '@vesk-front/requests/models/reclamo-form.models';
import { ReclamiService } from '@vesk-front/requests/services/reclami.service';
import { TicketingStore } from '@vesk-front/requests/store/ticketing.store';
import { ReclamoFormComponent } from '../reclamo-form/reclamo-form.component';

/** The selected request. The customer can change it while the retailer allows that. */
@Component({
  selector: 'zel-singolo-reclamo, [zel-singolo-reclamo]',
  imports: [EmptyStateComponent, LoadStateComponent, ReclamoFormComponent],
  template: `
    @if (reclamo.value(); as shown) {
      <zel-reclamo-form [config]="shown.config" [reclamoRes]="shown.reclamoRes" />
    } @else {
      <zel-load-state [of]="reclamo">
        <zel-empty-state icon="chat_bubble">
          Occorre selezionare una richiesta per poterne visualizzare il dettaglio.
        </zel-empty-state>
      </zel-load-state>
    }
  `,
  styles: ':host { display: block }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingoloReclamoComponent {
  private readonly reclami = inject(ReclamiService);
  private readonly idReclamo = inject(Store).selectSignal(TicketingStore.$currentIdReclamo$);

  protected readonly reclamo = mapLoaded(
    () => this.answer,
    ({ motiviReclamoConfigResource, ...reclamoRes }) => {
      const { motiviReclamoDocumentiLog } = reclamoRes;
      const config: ReclamoFormConfig = {
        motiviReclamoConfigResource: motiviReclamoConfigResource!,
        motiviReclamoDocumentiLog,
      };
      return { config, reclamoRes };
    },
  );

  private readonly answer = followRecord(this.idReclamo, (id) => this.reclami.getReclamo(id), 'on request');
}
