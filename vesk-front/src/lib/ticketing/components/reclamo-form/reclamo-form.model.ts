import { DestroyRef, Signal, computed, effect, inject, signal, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { Observable, map, merge, of, switchMap } from 'rxjs';
import { isTicketAutomatizzato } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { restoreWritten } from '@qor/forms/form-state';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { storedFieldValues } from '@vesk-common/ticketing/utils/extra-fields';
import { getAuth } from '@vesk-common/auth/store-keys';
import { ForcedTicketIdState } from '@vesk-front/requests/models/forced-ticket-id-state';
import { ReclamoFormConfig, ReclamoFormState } from '@vesk-front/requests/models/reclamo-form.models';
import {
  OpenRequest,
  OpenRequests,
  knownOf,
  requestKey,
  versionOf,
} from '@vesk-front/requests/services/open-requests.service';
import { ReclamiService } from '@vesk-front/requests/services/reclami.service';
import { SubjectControls, SubjectItem } from '@vesk-front/requests/services/subject-controls.service';
import { LostSave, Renewal, SendableRequest } from '@vesk-front/requests/services/request-sender';
import { KeptRequest } from '@vesk-front/requests/services/unsent-requests.service';
import {
  RequestContent,
  linkedIds,
  linksTo,
  reclamoToSave,
  requestUtility,
} from '@vesk-front/requests/utils/save-body';
import { FieldTexts, fieldTexts } from '@vesk-front/requests/utils/field-texts';
import { FormSection, FormSections } from './form-sections';
import { ReclamoDocuments } from './reclamo-documents';
import { RequestForm, extraFieldGroups, requestForm } from './request-form';
import { subjectsOf } from './request-subjects';

/** What the place around a form hands over, with the definition of the type. */
export interface GivenRequest {
  config: ReclamoFormConfig;
  /** None for a new one. */
  reclamoRes: ReclamoResourceWithConfig | null;
  type: MotivoReclamoDefinition;
}

export function keyOf({ config, reclamoRes, type }: GivenRequest): string {
  const { idMotiviReclamoConfig } = config.motiviReclamoConfigResource.motiviReclamoConfig;
  return requestKey([idMotiviReclamoConfig, type.idMotivoReclamo], reclamoRes?.reclamo, config);
}

/** A request that is open in a form, with what the customer writes into it. */
export class ReclamoFormModel
  implements
    OpenRequest<ReclamoResourceWithConfig>,
    SendableRequest<RequestContent, ReclamoResourceWithConfig>
{
  private readonly builder = inject(QorFormBuilder);
  private readonly reclami = inject(ReclamiService);
  private readonly requests = inject(OpenRequests);
  private readonly subjectControls = inject(SubjectControls);
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);

  readonly key = this.unsent?.key ?? keyOf(this.given);
  readonly type = this.given.type;
  readonly isAutomated = isTicketAutomatizzato(this.type.motivoGuid);
  readonly typeConfig = computed(() => this.config().motiviReclamoConfigResource.motiviReclamoConfig);
  readonly subjects = subjectsOf(this.typeConfig());

  /** Written here from its first word. */
  readonly isNew = () => !this.given.reclamoRes;

  readonly stored = signal(this.given.reclamoRes ?? this.unsent?.stored ?? null);
  readonly lost = signal(this.unsent?.lost);
  readonly forcedTicketIdState = new ForcedTicketIdState(
    this.requests.reserveOnce(this.key, this.reclami.getIdReclamo().pipe(map(present))),
    this.unsent?.reservedId ?? undefined,
  );

  readonly stato = signal(openingState(this.stored()));
  readonly isView = computed(() => this.stato() === ReclamoFormState.view);
  /** It was sent and waits for something: only papers and extra fields can still change. */
  readonly stepUpdatable = computed(() => {
    const stored = this.stored();
    return Boolean(stored?.isUpdatable) && stored?.reclamo.idstatoReclamo !== ReclamiStato.SalvatoWeb;
  });
  /** Then all of it is shown at once. */
  readonly startsAsView = this.isView();
  readonly isFixed = computed(() => this.isView() || this.stepUpdatable());

  readonly documents = new ReclamoDocuments(
    this.config(),
    this.stored(),
    () => this.stored()?.reclamo.idreclamo ?? this.forcedTicketIdState.value ?? 0,
  );
  readonly form = signal(this.buildForm());
  known = knownOf(this.unsent, this.given.reclamoRes, this.form().getRawValue());
  /** That of an automated type, once it is drawn. The request holds its values as soon as they are right. */
  readonly ownForm = signal<QorFormGroup | undefined>(undefined);
  /** For the own form of an automated type. */
  readonly ownFormParameters = {
    frontStore: this.store,
    dynamicConfig: this.config().motiviReclamoConfigResource.motiviReclamoDynamicConfig,
    applicationFieldDefinitions: this.config().motiviReclamoConfigResource.applicationFieldDefinitions,
    idMotivoReclamo: this.type.idMotivoReclamo,
    anagrafica: this.auth().anagrafica,
    user: this.auth().user,
  };
  readonly sections = new FormSections(computed(() => this.listSections()));
  readonly changes$ = merge(
    toObservable(computed(() => [this.form(), this.ownForm()])).pipe(
      switchMap((forms) => merge(...forms.flatMap((form) => form?.valueChanges ?? []))),
    ),
    this.documents.uploads.statusChanges,
  );
  /** Nobody looks at it any more. */
  isLeft = false;

  constructor(
    private readonly given: GivenRequest,
    readonly config: Signal<ReclamoFormConfig>,
    /** What an earlier form has left. */
    private readonly unsent?: KeptRequest<ReclamoResourceWithConfig>,
  ) {
    this.takeUp();
    effect(() => this.lock());
    inject(DestroyRef).onDestroy(() => {
      this.isLeft = true;
      this.requests.leave(this);
      this.documents.uploads.endUploads();
    });
  }

  values() {
    const ownForm = this.ownForm();
    return { ...this.form().getRawValue(), ...(ownForm && { dynamicFields: ownForm.getRawValue() }) };
  }

  written(isKept: boolean) {
    const isOver = this.isView() || this.stato() === ReclamoFormState.success;
    const { dynamicFields: ownBefore }: { dynamicFields?: unknown } = this.unsent?.values ?? {};
    const isOwnWritten = this.ownForm()?.dirty || ownBefore !== undefined;
    const values = { ...this.values(), ...(!isOwnWritten && { dynamicFields: undefined }) };
    return !isOver && (isKept || this.isWritten()) ? { values, ...this.documents.uploads.left } : null;
  }

  doubtFiles(): void {
    this.documents.uploads.doubtWaiting();
  }

  /** Nothing of it is left to send. */
  forget(): void {
    this.form().markAsPristine();
    this.ownForm()?.markAsPristine();
    this.requests.forget(this);
  }

  /** It was read again: somebody may have changed it elsewhere. Nothing that was written here goes. */
  follow(found: ReclamoResourceWithConfig): void {
    if (versionOf(found) !== versionOf(this.stored()) && !this.written(false)) {
      this.showAsItStands(found);
      this.stato.set(openingState(found));
    }
  }

  /** It has moved on without what was written here. */
  showAsItStands(found: ReclamoResourceWithConfig): void {
    this.requests.forget(this);
    this.stored.set(found);
    this.doubtFiles();
    this.documents.uploads.takeList(found.motiviReclamoDocumentiLog);
    this.form.set(this.buildForm());
    this.known = [this.form().getRawValue()];
  }

  /** What was written becomes a request of its own, beside the one that it was written for. */
  beginAnew(): void {
    this.requests.forget(this);
    this.stored.set(null);
    this.forcedTicketIdState.value = undefined;
    this.documents.uploads.takeList([]);
  }

  noteLost(lost?: LostSave): void {
    this.requests.noteLost(this, lost);
  }

  getId(): Observable<number> {
    const stored = this.stored();
    return stored ? of(stored.reclamo.idreclamo) : this.forcedTicketIdState.ticketId$;
  }

  read(id: number): Observable<ReclamoResourceWithConfig> {
    return this.reclami.getReclamo(id);
  }

  save(idreclamo: number, content: RequestContent, isDraft: boolean) {
    const stored = this.stored();
    const { aidFields, ...written } = content;
    const reclamo = reclamoToSave(this.typeConfig(), isDraft, stored, {
      ...written,
      idreclamo,
      idanagrafica: this.idAnagrafica(),
      reclamiSedi: written.reclamiSedi.map((link) => ({ idreclamo, ...link })),
    });
    const body = { reclamo, aidFields };
    return stored ? this.reclami.updateReclamo(body) : this.reclami.createReclamo(body);
  }

  content(): RequestContent {
    const { request, fields, dynamicFields } = this.form().getRawValue();
    const { motivoReclamo, dettagli, subjects } = request;
    const about = this.subjects;
    const listed = this.form().controls.request.controls.subjects.items() as readonly SubjectItem[];
    const chosen = listed.filter(({ value }) => subjects?.includes(value));
    return {
      motivoReclamo: motivoReclamo ?? '',
      dettagli: dettagli ?? '',
      reclamiSedi: about
        ? linksTo(about.linkedBy, subjects, this.stored()?.reclamo.reclamiSedi, (id, before) =>
            about.link(
              id,
              chosen.find(({ value }) => value === id),
              before,
            ),
          )
        : [],
      codUtility: requestUtility(this.typeConfig(), chosen),
      aidFields: Object.assign({}, ...Object.values(fields), dynamicFields),
    };
  }

  lacksPapers(): boolean {
    return this.documents.uploads.hasError('missingUploads');
  }

  valuesOf(stored: ReclamoResourceWithConfig): object {
    const form = this.buildForm(stored);
    form.stop();
    return form.getRawValue();
  }

  textsOf({ dynamicFields, ...values }: { dynamicFields?: object }): FieldTexts {
    const ownForm = this.ownForm();
    return {
      ...fieldTexts(this.form(), values),
      ...(ownForm && fieldTexts(ownForm, dynamicFields, 'dynamicFields.')),
    };
  }

  fill(values: object): void {
    this.form().load(values);
  }

  compare(found: ReclamoResourceWithConfig): Renewal {
    return this.requests.compare(this, found);
  }

  /** What was typed stays as it is. The server may have filled in what nobody can type. */
  keep(saved: ReclamoResourceWithConfig): void {
    this.stored.set(saved);
    this.documents.uploads.takeList(saved.motiviReclamoDocumentiLog);
    this.extraFields().forEach(({ fields }, index) => {
      const computed = fields.filter(({ readOnly }) => readOnly);
      this.form().controls.fields.controls[index].load(storedFieldValues(computed, saved.aidFields));
    });
    this.requests.noteSaved(this);
  }

  /** By the customer: an own form also reports what it begins with. */
  private isWritten(): boolean {
    const { request, fields } = this.form().controls;
    const { waiting } = this.documents;
    return request.dirty || fields.dirty || Boolean(this.ownForm()?.dirty) || waiting().length > 0;
  }

  private idAnagrafica(): number {
    return this.stored()?.reclamo.idanagrafica ?? this.auth().anagrafica?.idAnagrafica ?? 0;
  }

  private buildForm(stored = this.stored()): RequestForm {
    const current = this.stored;
    const state = {
      get idstatoReclamo() {
        return current()?.reclamo.idstatoReclamo;
      },
    };
    const subjects = this.subjects?.getControl(this.subjectControls, {
      config: this.typeConfig(),
      idAnagrafica: this.idAnagrafica(),
      idReclamo: stored?.reclamo.idreclamo,
      isSent: this.isFixed(),
    });
    subjects?.setValue(linkedIds(stored?.reclamo.reclamiSedi, this.subjects!.linkedBy));
    return requestForm(this.builder, this.config(), this.type, stored, state, subjects);
  }

  /** Goes on with what an earlier form has left. */
  private takeUp(): void {
    const { unsent } = this;
    if (!unsent) {
      return;
    }
    const form = this.form();
    const { reclamoRes } = this.given;
    const written = this.requests.takeUp(this.key, unsent, reclamoRes, form.getRawValue(), (stored) =>
      this.valuesOf(stored),
    );
    if (this.isView()) {
      return;
    }
    if (written) {
      restoreWritten(form, () => form.load(written));
      form.controls.request.markAsDirty();
    }
    const listed = this.config().motiviReclamoDocumentiLog ?? reclamoRes?.motiviReclamoDocumentiLog;
    this.documents.uploads.restore(unsent, listed);
  }

  private extraFields() {
    return extraFieldGroups(this.config(), this.type);
  }

  private listSections(): FormSection[] {
    const { subjects } = this;
    const { request, fields } = this.form().controls;
    const groups = this.type.useFieldDefinition ? this.extraFields() : [];
    const sections: (FormSection | false | null)[] = [
      subjects && {
        kind: 'subjects',
        title: subjects.title,
        subjects,
        control: request.controls.subjects,
      },
      ...groups.map(({ category }, index) => ({
        kind: 'fields' as const,
        title: category,
        control: fields.controls[index],
      })),
      this.documents.reading.documents.length > 0 && { kind: 'reading', title: 'Allegati' },
      this.documents.uploads.uploaders.length > 0 && { kind: 'uploads', title: 'Caricamenti' },
    ];
    return sections.filter((section) => !!section);
  }

  /** What can't be changed any more, or isn't even shown, must not hold the form back. */
  private lock(): void {
    const { request, fields, dynamicFields } = this.form().controls;
    const [isView, isFixed] = [this.isView(), this.isFixed()];
    const showsFields = Boolean(this.type.useFieldDefinition);
    untracked(() => {
      request.setReadonly(isFixed);
      fields.setReadonly(isView || !showsFields);
      this.documents.uploads.setGroupReadonly(isView);
      if (isView) {
        dynamicFields.disable();
      } else {
        dynamicFields.enable();
      }
    });
  }
}

export function openingState(given: ReclamoResourceWithConfig | null): ReclamoFormState {
  const { insert, update, view } = ReclamoFormState;
  return !given ? insert : given.isUpdatable ? update : view;
}

function present(reserved: number | undefined): number {
  if (!reserved) {
    throw new Error('The server gave no id for the new request.');
  }
  return reserved;
}
