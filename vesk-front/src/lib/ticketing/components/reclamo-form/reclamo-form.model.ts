import { DestroyRef, Signal, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Observable, debounceTime, filter, map, merge, of, switchMap, tap } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { storedFieldValues } from '@vesk-common/ticketing/utils/extra-fields';
import { ReclamoFormConfig, ReclamoFormState } from '../../models/reclamo-form.models';
import { ReclamiService } from '../../services/reclami.service';
import { SubjectControls, SubjectItem } from '../../services/subject-controls.service';
import { LostSave, SendableRequest } from '../../services/request-sender';
import { WRITING_PAUSE } from '../../services/unsent-requests.service';
import { RequestContent, linkedIds, linksTo, reclamoToSave, requestUtility } from '../../utils/save-body';
import { FormSection, FormSections } from './form-sections';
import { GivenRequest, OpenRequest } from './open-request';
import { ReclamoDocuments } from './reclamo-documents';
import { RequestForm, extraFieldGroups, requestForm } from './request-form';
import { subjectsOf } from './request-subjects';

/** A request that is open in a form, with what the customer writes into it. */
export class ReclamoFormModel
  extends OpenRequest
  implements SendableRequest<RequestContent, ReclamoResourceWithConfig>
{
  private readonly builder = inject(QorFormBuilder);
  private readonly reclami = inject(ReclamiService);
  readonly documents = new ReclamoDocuments(this.config, this.idReclamo, this.earlier);

  private readonly subjectControls = inject(SubjectControls);
  readonly subjects = computed(() => subjectsOf(this.typeConfig()));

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
  readonly ownForm = signal<QorFormGroup | undefined>(undefined);
  /** Nobody looks at it any more. */
  isLeft = false;
  readonly sections = new FormSections(computed(() => this.listSections()));

  constructor(config: Signal<ReclamoFormConfig>, given: Signal<GivenRequest>) {
    super(config, given);
    effect(() => this.lock());
    this.changes()
      .pipe(debounceTime(WRITING_PAUSE), takeUntilDestroyed())
      .subscribe(() => this.keepUnsent());
    this.unsent.sentElsewhere$
      .pipe(
        filter(({ key }) => key === this.key()),
        takeUntilDestroyed(),
      )
      .subscribe(({ reservedId, lost }) => {
        this.reservedId.set(reservedId);
        this.lost.set(lost);
        this.documents.doubtWaiting();
      });
    inject(DestroyRef).onDestroy(() => {
      this.isLeft = true;
      this.keepUnsent();
      this.documents.stop();
    });
  }

  /** So that whoever comes back finds it. */
  keepUnsent(): void {
    const form = this.form();
    const ownForm = this.ownForm();
    const { files, stored: logs, waiting } = this.documents;
    const isOver = this.isView() || this.stato() === ReclamoFormState.success;
    const isKept = this.unsent.get(this.key()) || this.lost() || waiting().length;
    if (form && !isOver && (isKept || this.isWritten(form))) {
      const stored = this.stored();
      this.unsent.keep(this.key(), {
        values: { ...form.getRawValue(), ...(ownForm && { dynamicFields: ownForm.getRawValue() }) },
        files: files(),
        stored: stored && { ...stored, motiviReclamoDocumentiLog: logs() },
        reservedId: this.reservedId(),
        lost: this.lost(),
      });
    } else {
      this.unsent.drop(this.key());
    }
  }

  /** Nothing of it is left to send. */
  forget(): void {
    this.form()?.markAsPristine();
    this.ownForm()?.markAsPristine();
    this.unsent.drop(this.key());
  }

  /** It has moved on without what was written here. */
  showAsItStands(found: ReclamoResourceWithConfig): void {
    this.unsent.drop(this.key());
    this.stored.set(found);
    this.documents.takeList(found.motiviReclamoDocumentiLog ?? []);
    this.form.update((form) => form && this.buildForm(this.type()!));
  }

  /** What was written becomes a request of its own, beside the one that it was written for. */
  beginAnew(): void {
    this.stored.set(null);
    this.reservedId.set(null);
    this.documents.takeList([]);
  }

  noteLost(lost?: LostSave): void {
    this.lost.set(lost);
    this.keepUnsent();
  }

  getId(): Observable<number> {
    const known = this.idReclamo();
    return known
      ? of(known)
      : this.reclami.getIdReclamo().pipe(
          map((reserved) => {
            if (!reserved) {
              throw new Error('The server gave no id for the new request.');
            }
            return reserved;
          }),
          tap((reserved) => this.reservedId.set(reserved)),
        );
  }

  read(id: number): Observable<ReclamoResourceWithConfig | null> {
    return this.reclami.getReclamo(id);
  }

  save(idreclamo: number, content: RequestContent, isDraft: boolean) {
    const stored = this.stored();
    const { aidFields, ...written } = content;
    const reclamo = reclamoToSave(this.typeConfig(), isDraft, stored, {
      ...written,
      idreclamo,
      idanagrafica: this.idAnagrafica() ?? 0,
      reclamiSedi: written.reclamiSedi.map((link) => ({ idreclamo, ...link })),
    });
    const body = { reclamo, aidFields };
    return stored ? this.reclami.updateReclamo(body) : this.reclami.createReclamo(body);
  }

  content(): RequestContent {
    const { request, fields, dynamicFields } = this.form()!.getRawValue();
    const { motivoReclamo, dettagli, subjects } = request;
    const about = this.subjects();
    const listed = this.form()!.controls.request.controls.subjects.items() as readonly SubjectItem[];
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

  /** What was typed stays as it is. The server may have filled in what nobody can type. */
  keep(saved: ReclamoResourceWithConfig): void {
    this.stored.set(saved);
    if (saved.motiviReclamoDocumentiLog) {
      this.documents.takeList(saved.motiviReclamoDocumentiLog);
    }
    this.extraFields().forEach(({ fields }, index) => {
      const computed = fields.filter(({ readOnly }) => readOnly);
      this.form()?.controls.fields.controls[index].patchValue(storedFieldValues(computed, saved.aidFields));
    });
    this.keepUnsent();
  }

  private changes(): Observable<unknown> {
    const forms = computed(() => [this.form(), this.ownForm()]);
    return merge(
      toObservable(forms).pipe(switchMap((all) => merge(...all.flatMap((form) => form?.valueChanges ?? [])))),
      toObservable(this.documents.waiting),
    );
  }

  /** By the customer: an own form also reports what it begins with. */
  private isWritten({ controls }: RequestForm): boolean {
    return controls.request.dirty || controls.fields.dirty || Boolean(this.ownForm()?.dirty);
  }

  private buildForm(type: MotivoReclamoDefinition): RequestForm {
    const stored = this.stored;
    const state = {
      get idstatoReclamo() {
        return stored()?.reclamo.idstatoReclamo;
      },
    };
    const about = this.subjects();
    const subjects = about?.getControl(this.subjectControls, {
      config: this.typeConfig(),
      idAnagrafica: this.idAnagrafica() ?? 0,
      idReclamo: stored()?.reclamo.idreclamo,
      isSent: this.isFixed(),
    });
    subjects?.setValue(linkedIds(stored()?.reclamo.reclamiSedi, about!.linkedBy));
    return requestForm(this.builder, this.config(), type, stored(), state, subjects);
  }

  private createForm(type: MotivoReclamoDefinition, before?: RequestForm): RequestForm {
    const form = this.buildForm(type);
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
