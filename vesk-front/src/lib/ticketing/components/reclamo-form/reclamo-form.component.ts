import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatDialogClose } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { map, of } from 'rxjs';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { PART_OF_PAGE } from '@vesk-common/loading/offline-page';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { veskResponseMap } from '@vesk-common/http/vesk-response';
import { ReclamoFormConfig } from '@vesk-front/requests/models/reclamo-form.models';
import { GivenRequest } from './reclamo-form.model';
import { ReclamoRequestComponent } from './reclamo-request.component';

/**
 * A request, from its first word until it is sent, and whatever can be read or changed of it later. Another request
 * begins with nothing of the one before: no file that waits, no code that was checked.
 */
@Component({
  selector: 'zel-reclamo-form, [zel-reclamo-form]',
  imports: [LoadStateComponent, MatDialogClose, MatIcon, MatIconButton, ReclamoRequestComponent],
  providers: [PART_OF_PAGE],
  template: `
    @if (given(); as given) {
      @for (one of [given]; track one) {
        <zel-reclamo-request [asModal]="asModal()" [given]="one" (reopen)="this.given.set($event)" />
      }
    } @else {
      @if (asModal()) {
        <button class="vesk-dialog-close" mat-dialog-close matIconButton type="button" aria-label="Chiudi">
          <mat-icon fontSet="material-icons-round">close</mat-icon>
        </button>
      }
      <zel-load-state [of]="read" />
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

  private readonly motivi = inject(MotiviReclamoService);
  private readonly asked = computed(() => ({ config: this.config(), reclamoRes: this.reclamoRes() ?? null }));

  /** With the definition of its type. */
  protected readonly read = followSelection(
    this.asked,
    (asked) => this.readType(asked).pipe(map((type): GivenRequest => ({ ...asked, type }))),
    'on request',
  );

  /** The request of the inputs, until the customer goes on with another one. */
  protected readonly given = linkedSignal(this.read.value);

  private readType({ config, reclamoRes }: Omit<GivenRequest, 'type'>) {
    const { idMotivoReclamo = 0 } = config.motiviReclamoConfigResource.motiviReclamoConfig;
    return config.motivoReclamo
      ? of(config.motivoReclamo)
      : this.motivi
          .getMotivoReclamoDefinition(reclamoRes?.reclamo.idmotivoReclamo || idMotivoReclamo)
          .pipe(veskResponseMap);
  }
}
