import { DestroyRef, Signal, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { isTicketAutomatizzato } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { withCallContext } from '@qor/http/call-context';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { failsInPlace } from '@vesk-common/http/fails-in-place';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { storedFieldValues } from '@vesk-common/ticketing/utils/extra-fields';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { getAuth } from '@vesk-common/utils/store-keys';
import { veskResponseData } from '@vesk-common/utils/vesk-response';
import { ReclamoFormConfig, ReclamoFormState } from '../../models/reclamo-form.models';
import { UnsentRequests } from '../../services/unsent-requests.service';
import { RequestContent } from '../../utils/save-body';
import { FormSection, FormSections } from './form-sections';
import { ReclamoDocuments } from './reclamo-documents';
import { RequestForm, extraFieldGroups, requestForm } from './request-form';
import { RequestInvoices } from './request-invoices';
import { RequestSites } from './request-sites';

type Given = ReclamoResourceWithConfig | null | undefined;

/** What is known of one request, and what the customer writes into it. */
export class ReclamoFormModel {
  private readonly builder = inject(QorFormBuilder);
  private readonly motivi = inject(MotiviReclamoService);
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);

  private readonly unsent = inject(UnsentRequests);
  private readonly key = computed(() => requestKey(this.config(), this.given()));
  /** What was written before this form came. */
  private readonly left = computed(() => this.unsent.get(this.key()));

  /** The request as the server has it, once it has it. */
  readonly stored = linkedSignal(() => this.given() ?? this.left()?.stored ?? null);
  /** For a new request, once. */
  readonly reservedId = linkedSignal(() => this.left()?.reservedId ?? null);
  readonly lost = linkedSignal(() => this.left()?.lost);
  readonly idReclamo = computed(() => this.stored()?.reclamo.idreclamo ?? this.reservedId());
  readonly typeConfig = computed(() => this.config().motiviReclamoConfigResource.motiviReclamoConfig);
  readonly idMotivoReclamo = computed(
    () => this.stored()?.reclamo.idmotivoReclamo || this.typeConfig().idMotivoReclamo,
  );
  readonly idAnagrafica = computed(
    () => this.stored()?.reclamo.idanagrafica ?? this.auth().anagrafica?.idAnagrafica,
  );

  readonly stato = linkedSignal<Given, ReclamoFormState>({
    source: () => this.given() ?? this.left()?.stored,
    // What is being sent goes on, whatever the place around it hands over.
    computation: (given, before) =>
      before?.value === ReclamoFormState.saving ? before.value : openingState(given),
  });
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
  readonly documents = new ReclamoDocuments(
    this.config,
    this.idReclamo,
    computed(() => this.left()?.queues),
  );

  private readonly context = {
    config: this.typeConfig,
    idAnagrafica: this.idAnagrafica,
    idReclamo: computed(() => this.stored()?.reclamo.idreclamo ?? null),
    isView: this.isView,
  };
  private readonly sites = new RequestSites(this.context);
  private readonly invoices = new RequestInvoices(this.context);
  readonly subjects = computed(() => [this.invoices, this.sites].find(({ isAsked }) => isAsked()) ?? null);

  readonly isAutomated = computed(() => isTicketAutomatizzato(this.type()?.motivoGuid));
  /** For the own form of an automated type. */
  readonly ownFormParameters = computed(() => {
    const { motiviReclamoDynamicConfig, applicationFieldDefinitions } =
      this.config().motiviReclamoConfigResource;
    return {
      frontStore: this.store,
      dynamicConfig: motiviReclamoDynamicConfig,
      idMotivoReclamo: this.idMotivoReclamo(),
      applicationFieldDefinitions,
      anagrafica: this.auth().anagrafica,
      user: this.auth().user,
    };
  });

  /** Made anew with whatever the place around it hands over, and never because something was saved. */
  readonly form = linkedSignal<MotivoReclamoDefinition | undefined, RequestForm | undefined>({
    source: () => {
      this.given();
      this.config();
      const type = this.type();
      return type && { ...type };
    },
    computation: (type, before) => type && untracked(() => this.createForm(type, before?.value)),
  });
  readonly sections = new FormSections(computed(() => this.listSections()));

  constructor(
    readonly config: Signal<ReclamoFormConfig>,
    private readonly given: Signal<Given>,
    /** That of an automated type. The request holds its values once they are right. */
    readonly ownForm: () => QorFormGroup | undefined,
  ) {
    effect(() => this.lock());
    inject(DestroyRef).onDestroy(() => this.leave());
  }

  /** Nothing of it is left to send. */
  forget(): void {
    this.form()?.markAsPristine();
    this.unsent.drop(this.key());
  }

  content(): RequestContent {
    const { request, fields, dynamicFields } = this.form()!.getRawValue();
    const { motivoReclamo, dettagli, subjects } = request;
    const about = this.subjects();
    const before = this.stored()?.reclamo.reclamiSedi ?? [];
    return {
      motivoReclamo: motivoReclamo ?? '',
      dettagli: dettagli ?? '',
      reclamiSedi: about?.links(subjects ?? [], before) ?? [],
      codUtility: about ? about.utility(subjects ?? []) : this.typeConfig().codUtility,
      aidFields: Object.assign({}, ...Object.values(fields), dynamicFields),
    };
  }

  /** What was typed stays as it is. The server may have filled in what nobody can type. */
  keep(saved: ReclamoResourceWithConfig): void {
    this.stored.set(saved);
    this.extraFields().forEach(({ fields }, index) => {
      const computed = fields.filter(({ readOnly }) => readOnly);
      this.form()?.controls.fields.controls[index].patchValue(storedFieldValues(computed, saved.aidFields));
    });
  }

  private readType(idMotivoReclamo: number) {
    return withCallContext(
      failsInPlace(),
      this.motivi.getMotivoReclamoDefinition(idMotivoReclamo).pipe(veskResponseData),
    );
  }

  private leave(): void {
    const form = this.form();
    const ownForm = this.ownForm();
    const { queues, waiting } = this.documents;
    if (form && (form.dirty || waiting().length) && !this.isView()) {
      this.unsent.keep(this.key(), {
        values: { ...form.getRawValue(), ...(ownForm && { dynamicFields: ownForm.getRawValue() }) },
        queues: queues(),
        stored: this.stored(),
        reservedId: this.reservedId(),
        lost: this.lost(),
      });
    } else {
      this.unsent.drop(this.key());
    }
  }

  private createForm(type: MotivoReclamoDefinition, before?: RequestForm): RequestForm {
    const stored = this.stored;
    const state = {
      get idstatoReclamo() {
        return stored()?.reclamo.idstatoReclamo;
      },
    };
    const form = requestForm(this.builder, this.config(), type, stored(), state, this.subjects());
    const written = before ? before.dirty && before.getRawValue() : this.left()?.values;
    if (written && !this.isView()) {
      form.patchValue(written);
      form.markAsDirty();
    }
    return form;
  }

  private extraFields() {
    const type = this.type();
    return type ? extraFieldGroups(this.config(), type) : [];
  }

  private listSections(): FormSection[] {
    const form = this.form();
    if (!form) {
      return [];
    }
    const subjects = this.subjects();
    const { controls } = form.controls.fields;
    const groups = this.type()?.useFieldDefinition ? this.extraFields() : [];
    const sections: (FormSection | false | null)[] = [
      subjects && {
        kind: 'subjects',
        title: subjects.title,
        subjects,
        control: form.controls.request.controls.subjects,
      },
      ...groups.map(({ category }, index) => ({
        kind: 'fields' as const,
        title: category,
        control: controls[index],
      })),
      this.documents.toRead().length > 0 && { kind: 'reading', title: 'Allegati' },
      this.documents.toUpload().length > 0 && { kind: 'uploads', title: 'Caricamenti' },
    ];
    return sections.filter((section) => !!section);
  }

  /** What can't be changed any more, or isn't even shown, must not hold the form back. */
  private lock(): void {
    const controls = this.form()?.controls;
    const [isView, isFixed] = [this.isView(), this.isFixed()];
    const showsFields = Boolean(this.type()?.useFieldDefinition);
    untracked(() => {
      controls?.request.setReadonly(isFixed);
      controls?.fields.setReadonly(isView || !showsFields);
      if (isView) {
        controls?.dynamicFields.disable();
      } else {
        controls?.dynamicFields.enable();
      }
    });
  }
}

function openingState(given: Given): ReclamoFormState {
  const { insert, update, view } = ReclamoFormState;
  return !given ? insert : given.isUpdatable ? update : view;
}

/** Tells one request from another. New ones differ by what they ask for. */
export function requestKey({ motiviReclamoConfigResource }: ReclamoFormConfig, given: Given): string {
  const { idMotiviReclamoConfig, idMotivoReclamo } = motiviReclamoConfigResource.motiviReclamoConfig;
  const { idreclamo, idmotivoReclamo } = given?.reclamo ?? {};
  return [idMotiviReclamoConfig, idmotivoReclamo || idMotivoReclamo, idreclamo].join('/');
}
