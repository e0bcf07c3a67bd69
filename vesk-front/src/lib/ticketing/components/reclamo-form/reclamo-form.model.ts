import { DestroyRef, Signal, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { storedFieldValues } from '@vesk-common/ticketing/utils/extra-fields';
import { ReclamoFormConfig, ReclamoFormState } from '../../models/reclamo-form.models';
import { RequestContent } from '../../utils/save-body';
import { FormSection, FormSections } from './form-sections';
import { GivenRequest, OpenRequest } from './open-request';
import { ReclamoDocuments } from './reclamo-documents';
import { RequestForm, extraFieldGroups, requestForm } from './request-form';
import { RequestInvoices } from './request-invoices';
import { RequestSites } from './request-sites';

/** A request that is open in a form, with what the customer writes into it. */
export class ReclamoFormModel extends OpenRequest {
  private readonly builder = inject(QorFormBuilder);
  readonly documents = new ReclamoDocuments(
    this.config,
    this.idReclamo,
    computed(() => this.earlier()?.queues),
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
  /** That of an automated type, once it is drawn. The request holds its values as soon as they are right. */
  ownForm?: QorFormGroup;
  readonly sections = new FormSections(computed(() => this.listSections()));

  constructor(config: Signal<ReclamoFormConfig>, given: Signal<GivenRequest>) {
    super(config, given);
    effect(() => this.lock());
    inject(DestroyRef).onDestroy(() => this.leave());
  }

  /** Nothing of it is left to send. */
  forget(): void {
    this.form()?.markAsPristine();
    this.ownForm?.markAsPristine();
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

  private leave(): void {
    const form = this.form();
    const { ownForm } = this;
    const { queues, waiting } = this.documents;
    const isOver = this.isView() || this.stato() === ReclamoFormState.success;
    if (form && !isOver && (this.isWritten(form) || waiting().length)) {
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

  /** By the customer: an own form also reports what it begins with. */
  private isWritten({ controls }: RequestForm): boolean {
    return controls.request.dirty || controls.fields.dirty || Boolean(this.ownForm?.dirty);
  }

  private createForm(type: MotivoReclamoDefinition, before?: RequestForm): RequestForm {
    const stored = this.stored;
    const state = {
      get idstatoReclamo() {
        return stored()?.reclamo.idstatoReclamo;
      },
    };
    const form = requestForm(this.builder, this.config(), type, stored(), state, this.subjects());
    const written = before ? this.isWritten(before) && before.getRawValue() : this.earlier()?.values;
    if (written && !this.isView()) {
      form.patchValue(written);
      form.controls.request.markAsDirty();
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
