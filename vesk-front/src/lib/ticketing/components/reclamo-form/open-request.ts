import { Signal, computed, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { isTicketAutomatizzato } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { getAuth } from '@vesk-common/utils/store-keys';
import { veskResponseMap } from '@vesk-common/utils/vesk-response';
import { ReclamoFormConfig, ReclamoFormState } from '../../models/reclamo-form.models';
import { UnsentRequests } from '../../services/unsent-requests.service';

/** Absent for a new one. */
export type GivenRequest = ReclamoResourceWithConfig | null | undefined;

/** What is known of a request: its type, whose it is, and where it stands. */
export class OpenRequest {
  private readonly motivi = inject(MotiviReclamoService);
  protected readonly store = inject(Store);
  protected readonly auth = this.store.selectSignal(getAuth);

  protected readonly unsent = inject(UnsentRequests);
  /** What was written for another version of the request isn't laid over this one. */
  protected readonly key = computed(() => {
    const { reclamo, aidFields } = this.given() ?? {};
    const version = reclamo && JSON.stringify([reclamo.motivoReclamo, reclamo.dettagli, aidFields]);
    return [requestKey(this.config(), this.given()), version].join('/');
  });
  /** What was written before this form came. */
  protected readonly earlier = computed(() => this.unsent.get<ReclamoResourceWithConfig>(this.key()));

  /** The request as the server has it, once it has it. */
  readonly stored = linkedSignal(() => this.given() ?? this.earlier()?.stored ?? null);
  /** For a new one. */
  readonly reservedId = linkedSignal(() => this.earlier()?.reservedId ?? null);
  /** Written here from its first word. */
  readonly isNew = computed(() => !this.given());
  readonly lost = linkedSignal(() => this.earlier()?.lost);
  readonly idReclamo = computed(() => this.stored()?.reclamo.idreclamo ?? this.reservedId());
  readonly typeConfig = computed(() => this.config().motiviReclamoConfigResource.motiviReclamoConfig);
  readonly idMotivoReclamo = computed(
    () => this.stored()?.reclamo.idmotivoReclamo || this.typeConfig().idMotivoReclamo,
  );
  readonly idAnagrafica = computed(
    () => this.stored()?.reclamo.idanagrafica ?? this.auth().anagrafica?.idAnagrafica,
  );

  readonly stato = linkedSignal(() => openingState(this.given() ?? this.earlier()?.stored));
  readonly isView = computed(() => this.stato() === ReclamoFormState.view);
  /** It was sent and waits for something: only papers and extra fields can still change. */
  readonly stepUpdatable = computed(() => {
    const stored = this.stored();
    return Boolean(stored?.isUpdatable) && stored?.reclamo.idstatoReclamo !== ReclamiStato.SalvatoWeb;
  });
  /** Then all of it is shown at once. */
  readonly startsAsView = computed(() => openingState(this.given()) === ReclamoFormState.view);
  readonly isFixed = computed(() => this.isView() || this.stepUpdatable());

  readonly typeRead = followSelection(
    () => this.config().motivoReclamo ?? this.idMotivoReclamo(),
    (type) => (typeof type === 'object' ? of(type) : this.readType(type)),
  );
  /** It stays while it is read again: so does all that hangs on it. */
  readonly type = linkedSignal<MotivoReclamoDefinition | undefined, MotivoReclamoDefinition | undefined>({
    source: this.typeRead.value,
    computation: (read, before) => read ?? before?.value,
  });
  readonly isAutomated = computed(() => isTicketAutomatizzato(this.type()?.motivoGuid));

  constructor(
    readonly config: Signal<ReclamoFormConfig>,
    protected readonly given: Signal<GivenRequest>,
  ) {}

  private readType(idMotivoReclamo: number) {
    return this.motivi.getMotivoReclamoDefinition(idMotivoReclamo).pipe(veskResponseMap);
  }
}

export function openingState(given: GivenRequest): ReclamoFormState {
  const { insert, update, view } = ReclamoFormState;
  return !given ? insert : given.isUpdatable ? update : view;
}

/** Tells one request from another. New ones differ by what they ask for, and by the texts that they begin with. */
export function requestKey(
  { motiviReclamoConfigResource, oggettoDefault, descrizioneDefault }: ReclamoFormConfig,
  given: GivenRequest,
): string {
  const { idMotiviReclamoConfig, idMotivoReclamo } = motiviReclamoConfigResource.motiviReclamoConfig;
  const { idreclamo, idmotivoReclamo } = given?.reclamo ?? {};
  const own = idreclamo ? [idreclamo] : [oggettoDefault, descrizioneDefault];
  return [idMotiviReclamoConfig, idmotivoReclamo || idMotivoReclamo, ...own].join('/');
}
