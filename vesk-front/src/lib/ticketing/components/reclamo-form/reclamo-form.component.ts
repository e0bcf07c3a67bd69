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
import { OpenRequests } from '@vesk-front/requests/services/open-requests.service';
import { GivenRequest, keyOf } from './reclamo-form.model';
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
      @for (key of [keyOf(given)]; track key) {
        <zel-reclamo-request [asModal]="asModal()" [given]="given" />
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
  private readonly isReady = inject(OpenRequests).read();
  private readonly asked = computed(() => ({ config: this.config(), reclamoRes: this.reclamoRes() ?? null }));
  protected readonly keyOf = keyOf;

  /** With the definition of its type. */
  protected readonly read = followSelection(
    () => (this.isReady() ? this.asked() : null),
    (asked) => this.readType(asked).pipe(map((type): GivenRequest => ({ ...asked, type }))),
  );

  /** It stays while it is read again: so does all that was written. */
  protected readonly given = linkedSignal<GivenRequest | undefined, GivenRequest | undefined>({
    source: this.read.value,
    computation: (read, before) =>
      read ?? (idOf(before?.value) === idOf(this.asked()) ? before?.value : read),
  });

  private readType({ config, reclamoRes }: Omit<GivenRequest, 'type'>) {
    const { idMotivoReclamo = 0 } = config.motiviReclamoConfigResource.motiviReclamoConfig;
    return config.motivoReclamo
      ? of(config.motivoReclamo)
      : this.motivi
          .getMotivoReclamoDefinition(reclamoRes?.reclamo.idmotivoReclamo || idMotivoReclamo)
          .pipe(veskResponseMap);
  }
}

const idOf = (given?: Pick<GivenRequest, 'reclamoRes'>) => given?.reclamoRes?.reclamo.idreclamo;
