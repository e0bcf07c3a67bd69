import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { ReclamoFormConfig } from '../../models/reclamo-form.models';
import { UnsentRequests } from '../../services/unsent-requests.service';
import { requestKey } from './open-request';
import { ReclamoRequestComponent } from './reclamo-request.component';

/**
 * A request, from its first word until it is sent, and whatever can be read or changed of it later. Another request
 * begins with nothing of the one before: no file that waits, no code that was checked.
 */
@Component({
  selector: 'zel-reclamo-form, [zel-reclamo-form]',
  imports: [ReclamoRequestComponent],
  template: `
    @if (isReady()) {
      @for (request of [identity()]; track request.key) {
        <zel-reclamo-request [asModal]="asModal()" [config]="config()" [reclamoRes]="reclamoRes()" />
      }
    }
  `,
  styles: ':host { display: contents }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoFormComponent {
  readonly config = input.required<ReclamoFormConfig>();
  /** Absent for a new request. */
  readonly reclamoRes = input<ReclamoResourceWithConfig | null>();
  /** It stands in a dialog, which it closes and resizes. */
  readonly asModal = input(false, { transform: booleanAttribute });

  protected readonly isReady = inject(UnsentRequests).read();
  protected readonly identity = computed(() => ({ key: requestKey(this.config(), this.reclamoRes()) }));
}
