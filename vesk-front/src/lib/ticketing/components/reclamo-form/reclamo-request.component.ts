import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnDestroy,
  OnInit,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  output,
  runInInjectionContext,
  viewChild,
} from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { goToFirstError } from '@qor/forms/first-error';
import { QorFormContext } from '@qor/forms/form-context';
import { QorFormFields } from '@qor/forms/form-fields.directive';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { ReclamoDynamicConfigurationComponent } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/reclamo-dynamic-configuration.component';
import { DIALOG_BASE_WIDTH, ReclamoFormState } from '@vesk-front/requests/models/reclamo-form.models';
import { ReclamoActionsComponent } from './panels/reclamo-actions.component';
import { ReclamoOutcomeComponent } from './panels/reclamo-outcome.component';
import { ReclamoSectionsComponent } from './panels/reclamo-sections.component';
import { ReclamoStandingComponent } from './panels/reclamo-standing.component';
import { ReclamoTextsComponent } from './panels/reclamo-texts.component';
import { OpenedRequest, ReclamoFormModel } from './reclamo-form.model';
import { ReclamoSubmission } from './reclamo-submission';

/** One request with its title, panels and buttons, in a dialog or on a page. */
@Component({
  selector: 'zel-reclamo-request',
  imports: [
    FormRefusalComponent,
    MatDialogActions,
    MatDialogContent,
    MatDialogTitle,
    MatIcon,
    MatIconButton,
    NgTemplateOutlet,
    QorFormFields,
    ReactiveFormsModule,
    ReclamoDynamicConfigurationComponent,
    ReclamoActionsComponent,
    ReclamoOutcomeComponent,
    ReclamoSectionsComponent,
    ReclamoStandingComponent,
    ReclamoTextsComponent,
  ],
  templateUrl: './reclamo-request.component.html',
  styleUrl: './reclamo-request.component.scss',
  hostDirectives: [QorFormContext],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoRequestComponent implements OnDestroy, OnInit {
  readonly opened = input.required<OpenedRequest>();
  readonly asModal = input(false);
  /** Emits a new request that begins with the content of this one. */
  readonly reopen = output<OpenedRequest>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly specializedForm = viewChild(ReclamoDynamicConfigurationComponent);
  protected model!: ReclamoFormModel;
  protected submission!: ReclamoSubmission;
  protected readonly dialogRef = inject(MatDialogRef, { optional: true });

  /** True while the outcome of sending is shown. The form is hidden then and keeps its values. */
  protected readonly showsOutcome = computed(() =>
    [ReclamoFormState.success, ReclamoFormState.error].includes(this.model.stato()),
  );
  protected readonly isSent = computed(() => this.model.stato() === ReclamoFormState.success);
  /** True if the request type has a specialized form, which only the app can show. */
  protected readonly isAppOnly = computed(() => {
    const form = this.specializedForm();
    return Boolean(form && !form.formGroup) && !this.model.isFixed();
  });
  protected readonly hasActions = computed(
    () => !this.showsOutcome() && !this.isAppOnly() && !this.model.isView(),
  );

  constructor() {
    // Kept in the model, because `specializedForm` is empty in `ngOnDestroy`, which stores the entered values.
    effect(() => this.model.specializedForm.set(this.specializedForm()?.formGroup));
    effect(() => {
      if (this.model.sections.failedChecks()) {
        goToFirstError(this.host, this.injector);
      }
    });
  }

  ngOnInit(): void {
    runInInjectionContext(this.injector, () => {
      this.model = new ReclamoFormModel(this.opened());
      this.submission = new ReclamoSubmission(this.model, this.asModal);
    });
  }

  ngOnDestroy(): void {
    this.model.request.leave();
  }

  protected beginAnew(): void {
    this.dialogRef?.updateSize(DIALOG_BASE_WIDTH);
    const { config, type } = this.opened();
    this.reopen.emit({
      config: { ...config, motiviReclamoDocumentiLog: null },
      type,
      reclamoRes: null,
      content: this.model.request.moveContent(),
    });
  }

  /** Shows the form again, with the focus on the button that sends. */
  protected goBack(): void {
    this.submission.goBackToEdit();
    const focus = () =>
      this.host.querySelector<HTMLElement>('zel-reclamo-actions > button:last-child')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }

  /** CSS classes by which the retailer's style sheets find the screen of one request type. */
  protected typeClasses(part: 'sections' | 'actions'): string {
    const { idMotivoReclamo, motivoGuid } = this.model.type;
    return `ticket-${part} ${part}-motivoreclamo-${idMotivoReclamo} ${part}-motivoreclamoguid-${motivoGuid}`;
  }
}
