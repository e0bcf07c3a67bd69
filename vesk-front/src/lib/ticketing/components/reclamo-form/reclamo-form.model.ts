/*
 * Holds the state of one request form apart from its component: the controls, the stored request,
 * the documents, the list of panels and the current mode. The constructor hands the model to
 * `request.begin`, and `read`, `save`, `written`, `values` and `fill` give that object access to
 * the server and to the entered values. The stored request decides the opening mode, from which
 * `isView` and `isFixed` follow, and an effect passes these on to the controls. The field
 * initializers build on one another from top to bottom, so their order matters, and an instance
 * must be created in an injection context.
 */
import { computed, effect, inject, signal, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, map, merge, switchMap, tap } from 'rxjs';
import { isTicketAutomatizzato } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { restoreWritten } from '@qor/forms/form-state';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig, TicketSaveBody } from '@vesk-common/ticketing/models/reclamo';
import { storedFieldValues } from '@vesk-common/ticketing/utils/extra-fields';
import { UnsendableRequest } from '@vesk-common/ticketing/utils/stato-step';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { ForcedTicketIdState } from '@vesk-front/requests/models/forced-ticket-id-state';
import { ReclamoFormConfig, ReclamoFormState } from '@vesk-front/requests/models/reclamo-form.models';
import { RequestInForm } from '@vesk-front/requests/request-in-form';
import { isUpdatableStep } from '@vesk-front/requests/request-state';
import { SendableForm } from '@vesk-front/requests/sendable-form';
import { ReclamiService } from '@vesk-front/requests/services/reclami.service';
import { SubjectControls, SubjectItem } from '@vesk-front/requests/services/subject-controls.service';
import { UnsentContent } from '@vesk-front/requests/unsent-requests';
import { linkedIds, linksTo, reclamoToSave, requestUtility } from '@vesk-front/requests/utils/save-body';
import { FormSection, FormSections } from './form-sections';
import { ReclamoDocuments } from './reclamo-documents';
import { RequestForm, extraFieldGroups, requestForm } from './request-form';
import { subjectsOf } from './request-subjects';

/** The request with which a form is opened, and the definition of its type. */
export interface OpenedRequest {
  config: ReclamoFormConfig;
  /** Null for a new request. */
  reclamoRes: ReclamoResourceWithConfig | null;
  type: MotivoReclamoDefinition;
  /** The content of another request, with which this new one begins. */
  content?: UnsentContent;
}

/** A request on a web page: its form, panels and documents. */
export class ReclamoFormModel implements SendableForm<ReclamoResourceWithConfig> {
  private readonly builder = inject(QorFormBuilder);
  private readonly reclami = inject(ReclamiService);
  private readonly subjectControls = inject(SubjectControls);
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);

  readonly config = this.opened.config;
  readonly type = this.opened.type;
  /**
   * The values of an automated type come from its specialized form by way of `dynamicFields`, and
   * `getBody` refuses to build a body while these are null.
   */
  readonly isAutomated = isTicketAutomatizzato(this.type.motivoGuid);
  readonly typeConfig = this.config.motiviReclamoConfigResource.motiviReclamoConfig;
  /**
   * Without a value here the request has no subjects panel, and `getBody` saves an empty list of
   * links.
   */
  readonly subjects = subjectsOf(this.typeConfig);

  /**
   * `start` joins the configuration id and both default texts in one string, so it differs as soon
   * as one of them does: id 7 with the subject "Guasto" and an undefined description gives
   * `[7,"Guasto",null]`. The id for a new request passes through `present`, which turns a missing
   * one into an error.
   */
  readonly request = new RequestInForm(
    {
      type: String(this.type.idMotivoReclamo),
      start: JSON.stringify([
        this.typeConfig.idMotiviReclamoConfig,
        this.config.oggettoDefault,
        this.config.descrizioneDefault,
      ]),
    },
    this.opened.reclamoRes,
    (known) => new ForcedTicketIdState(this.reclami.getIdReclamo().pipe(map(present)), known),
    this.opened.content,
  );
  readonly stored = this.request.stored;

  /**
   * Starts from the stored request, but is set from outside afterwards. `ReclamoSubmission` also
   * puts `success`, `error` and `view` here.
   */
  readonly stato = signal(openingState(this.stored()));
  readonly isView = computed(() => this.stato() === ReclamoFormState.view);
  readonly stepUpdatable = computed(() => isUpdatableStep(this.stored()));
  /** True if the request was read-only from the start: then all panels are open. */
  readonly startsAsView = this.isView();
  /**
   * Locks the texts and subjects. The extra fields and uploads depend on `isView` alone, so a
   * request with an updatable step can still take input there while its texts stay fixed.
   */
  readonly isFixed = computed(() => this.isView() || this.stepUpdatable());

  /**
   * The id is passed as a function because a new request may get one only later. The stored id
   * comes first, then the reserved one, and 0 stands for none.
   */
  readonly documents = new ReclamoDocuments(
    this.config,
    this.stored(),
    () => this.stored()?.reclamo.idreclamo ?? this.request.reservedId.value ?? 0,
  );
  readonly uploads = this.documents.uploads;
  /**
   * Must stay below `config`, `type`, `subjects`, `stored` and `isFixed`, which `buildForm` reads.
   */
  readonly form = this.buildForm();
  /** The form of an automated type, once it is rendered. `form` holds its values as soon as they are valid. */
  readonly specializedForm = signal<QorFormGroup | undefined>(undefined);
  /**
   * `anagrafica` and `user` are read once, so a later value of the `auth` signal doesn't get into
   * this object.
   */
  readonly specializedFormParameters = {
    frontStore: this.store,
    dynamicConfig: this.config.motiviReclamoConfigResource.motiviReclamoDynamicConfig,
    applicationFieldDefinitions: this.config.motiviReclamoConfigResource.applicationFieldDefinitions,
    idMotivoReclamo: this.type.idMotivoReclamo,
    anagrafica: this.auth().anagrafica,
    user: this.auth().user,
  };
  readonly sections = new FormSections(computed(() => this.listSections()));
  /**
   * `switchMap` drops the changes of a former specialized form when another takes its place.
   * `EMPTY` covers the time without one and leaves the other two sources running.
   */
  readonly changes$ = merge(
    this.form.valueChanges,
    this.uploads.statusChanges,
    toObservable(this.specializedForm).pipe(
      switchMap((specializedForm) => specializedForm?.valueChanges ?? EMPTY),
    ),
  );
  /** True if unsent values of the type's specialized form were filled in. That form may not be rendered yet. */
  private hasSpecializedValues = false;

  /**
   * `begin` runs after the field initializers, so values filled in from there aren't undone by
   * `hasSpecializedValues = false`.
   */
  constructor(private readonly opened: OpenedRequest) {
    this.request.begin(this);
    effect(() => this.lock());
  }

  read(id: number): Observable<ReclamoResourceWithConfig> {
    return this.reclami.getReclamo(id);
  }

  /**
   * Whether a stored request exists decides between update and create. `getBody` runs before there
   * is an observable, so its `UnsendableRequest` is thrown at the call itself. The computed fields
   * are taken over before the subscriber gets the answer.
   */
  save(idreclamo: number, isDraft: boolean): Observable<ReclamoResourceWithConfig> {
    const body = this.getBody(idreclamo, isDraft);
    const saved = this.stored() ? this.reclami.updateReclamo(body) : this.reclami.createReclamo(body);
    return saved.pipe(tap(({ aidFields }) => this.takeComputed(aidFields)));
  }

  /** A specialized form also reports its first values. It becomes dirty only with a change of the customer. */
  written(): AbstractControl[] {
    const { request, fields } = this.form.controls;
    // `flat` removes the empty array that stands for a specialized form not yet rendered, which
    // leaves three controls instead of four.
    return [request, fields, this.uploads, this.specializedForm() ?? []].flat();
  }

  /**
   * Leaves out the key `dynamicFields` unless the specialized values are wanted or were changed or
   * filled in. `fill` relies on this, because it goes by the presence of the key. A rendered form
   * gives its raw values, even invalid ones; otherwise the value held in `form` is used.
   */
  values(isWhole: boolean): object {
    const specializedForm = this.specializedForm();
    const { dynamicFields, ...values } = this.form.getRawValue();
    return isWhole || this.hasSpecializedValues || specializedForm?.dirty
      ? { ...values, dynamicFields: specializedForm?.getRawValue() ?? dynamicFields }
      : values;
  }

  fill(values: object): void {
    this.hasSpecializedValues = 'dynamicFields' in values;
    restoreWritten(this.form, () => this.form.load(values));
    this.form.controls.request.markAsDirty();
  }

  private getBody(idreclamo: number, isDraft: boolean): TicketSaveBody {
    const stored = this.stored();
    const { subjects: about, typeConfig } = this;
    const { request, fields, dynamicFields } = this.form.getRawValue();
    // `dynamicFields` is null while the specialized form is invalid or has given no values yet,
    // and a body built then would lack the answers.
    if (this.isAutomated && !dynamicFields) {
      throw new UnsendableRequest('The specialized form has no valid values.');
    }
    const { motivoReclamo, dettagli, subjects } = request;
    const listed = this.form.controls.request.controls.subjects.items() as readonly SubjectItem[];
    // With items 4, 9 and 12 listed and `[9]` selected, only item 9 is left. A null selection
    // gives an empty list.
    const chosen = listed.filter(({ value }) => subjects?.includes(value));
    // An id that isn't among the listed items reaches `about.link` with undefined as its item,
    // together with the link stored before, if any.
    const links = about
      ? linksTo(about.linkedBy, subjects, stored?.reclamo.reclamiSedi, (id, before) => ({
          idreclamo,
          ...about.link(
            id,
            chosen.find(({ value }) => value === id),
            before,
          ),
        }))
      : [];
    const reclamo = reclamoToSave(typeConfig, isDraft, stored, {
      idreclamo,
      idanagrafica: this.idAnagrafica(),
      motivoReclamo: motivoReclamo ?? '',
      dettagli: dettagli ?? '',
      reclamiSedi: links,
      codUtility: requestUtility(typeConfig, chosen),
    });
    // Flattens the groups into one object: `{0: {a: 1}, 1: {b: 2}}` with null `dynamicFields`
    // becomes `{a: 1, b: 2}`. If a name occurs twice, the later value wins.
    return { reclamo, aidFields: Object.assign({}, ...Object.values(fields), dynamicFields) };
  }

  /** Shows the read-only extra fields as the server has filled them in. Other fields keep the customer's input. */
  private takeComputed(aidFields: ReclamoResourceWithConfig['aidFields']): void {
    // Matches groups by position. `requestForm` numbers its groups from the same
    // `extraFieldGroups` call, so both must keep the same order.
    this.extraFields().forEach(({ fields }, index) => {
      const computed = fields.filter(({ readOnly }) => readOnly);
      this.form.controls.fields.controls[index].load(storedFieldValues(computed, aidFields));
    });
  }

  private idAnagrafica(): number {
    // The holder of a stored request takes precedence over the one in the session.
    return this.stored()?.reclamo.idanagrafica ?? this.auth().anagrafica?.idAnagrafica ?? 0;
  }

  private buildForm(): RequestForm {
    const stored = this.stored();
    const current = this.stored;
    // A getter, so that the field rules find the state after the latest save and not the one at
    // the time the form was built. A new request counts as 0.
    const state = {
      get idstatoReclamo() {
        return current()?.reclamo.idstatoReclamo ?? 0;
      },
    };
    const subjects = this.subjects?.getControl(this.subjectControls, {
      config: this.typeConfig,
      idAnagrafica: this.idAnagrafica(),
      idReclamo: stored?.reclamo.idreclamo,
      isSent: this.isFixed(),
    });
    // Without subjects the optional call also skips its argument, so the `!` is never evaluated on
    // an undefined value.
    subjects?.setValue(linkedIds(stored?.reclamo.reclamiSedi, this.subjects!.linkedBy));
    return requestForm(this.builder, this.config, this.type, stored, state, subjects);
  }

  private extraFields() {
    return extraFieldGroups(this.config, this.type);
  }

  private listSections(): FormSection[] {
    const { subjects } = this;
    const { request, fields } = this.form.controls;
    const groups = this.type.useFieldDefinition ? this.extraFields() : [];
    // The panels appear in this order. Entries that don't apply are falsy and are removed at the
    // end.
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

  /** Makes read-only or hidden parts read-only, because their errors must not prevent sending. */
  private lock(): void {
    const { request, fields, dynamicFields } = this.form.controls;
    // Read outside `untracked`, so that the effect runs again when one of them changes. Signals
    // read while the controls are being switched must not trigger it.
    const [isView, isFixed] = [this.isView(), this.isFixed()];
    const showsFields = Boolean(this.type.useFieldDefinition);
    untracked(() => {
      request.setReadonly(isFixed);
      fields.setReadonly(isView || !showsFields);
      this.documents.uploads.setGroupReadonly(isView);
      if (isView) {
        // A plain `FormControl` has no read-only mode. Disabled, it no longer counts for the
        // validity of the form, and `getRawValue` still returns its value.
        dynamicFields.disable();
      } else {
        dynamicFields.enable();
      }
    });
  }
}

export function openingState(opened: ReclamoResourceWithConfig | null): ReclamoFormState {
  const { insert, update, view } = ReclamoFormState;
  return !opened ? insert : opened.isUpdatable ? update : view;
}

function present(reserved: number | undefined): number {
  // Refuses 0 as well as undefined, because 0 stands for "no id" elsewhere in the model.
  if (!reserved) {
    throw new Error('The server gave no id for the new request.');
  }
  return reserved;
}
