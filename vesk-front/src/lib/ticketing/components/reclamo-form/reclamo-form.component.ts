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
import { OpenedRequest } from './reclamo-form.model';
import { ReclamoRequestComponent } from './reclamo-request.component';

/**
 * The form of a request: loads its type and shows it. Each request gets a component of its own, so that waiting files
 * and checked codes of another one are not used.
 */
@Component({
  selector: 'zel-reclamo-form, [zel-reclamo-form]',
  imports: [LoadStateComponent, MatDialogClose, MatIcon, MatIconButton, ReclamoRequestComponent],
  providers: [PART_OF_PAGE],
  template: `
    @if (opened(); as opened) {
      @for (request of [opened]; track request) {
        <zel-reclamo-request [asModal]="asModal()" [opened]="request" (reopen)="this.opened.set($event)" />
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
  styles: `
    :host {
      display: contents;
    }

    // Gives the dialog a height while it loads.
    .vesk-dialog-close + zel-load-state {
      min-height: 16rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoFormComponent {
  readonly config = input.required<ReclamoFormConfig>();
  /** Absent for a new request. */
  readonly reclamoRes = input<ReclamoResourceWithConfig | null>();
  /** True if the form is in a dialog, which it closes and resizes. */
  readonly asModal = input(false, { transform: booleanAttribute });

  private readonly motivi = inject(MotiviReclamoService);
  private readonly inputs = computed(() => ({
    config: this.config(),
    reclamoRes: this.reclamoRes() ?? null,
  }));

  /** The request of the inputs, with the definition of its type. */
  protected readonly read = followSelection(
    this.inputs,
    (asked) => this.readType(asked).pipe(map((type): OpenedRequest => ({ ...asked, type }))),
    'on request',
  );

  /** The request that the form shows: that of the inputs, until the customer goes on with another one. */
  protected readonly opened = linkedSignal(this.read.value);

  private readType({ config, reclamoRes }: Omit<OpenedRequest, 'type'>) {
    const { idMotivoReclamo = 0 } = config.motiviReclamoConfigResource.motiviReclamoConfig;
    return config.motivoReclamo
      ? of(config.motivoReclamo)
      : this.motivi
          .getMotivoReclamoDefinition(reclamoRes?.reclamo.idmotivoReclamo || idMotivoReclamo)
          .pipe(veskResponseMap);
  }
}
