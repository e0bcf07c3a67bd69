import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  runInInjectionContext,
  untracked,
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
import { ReclamoFormState } from '@vesk-front/requests/models/reclamo-form.models';
import { OpenRequests } from '@vesk-front/requests/services/open-requests.service';
import { ReclamoActionsComponent } from './panels/reclamo-actions.component';
import { ReclamoOutcomeComponent } from './panels/reclamo-outcome.component';
import { ReclamoSectionsComponent } from './panels/reclamo-sections.component';
import { ReclamoStandingComponent } from './panels/reclamo-standing.component';
import { ReclamoTextsComponent } from './panels/reclamo-texts.component';
import { GivenRequest, ReclamoFormModel, keyOf } from './reclamo-form.model';
import { ReclamoSubmission } from './reclamo-submission';

/** One request on the screen: in a dialog with its title, panels and buttons in their places, or on a page. */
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
export class ReclamoRequestComponent implements OnInit {
  readonly given = input.required<GivenRequest>();
  readonly asModal = input(false);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly ownForm = viewChild(ReclamoDynamicConfigurationComponent);
  private readonly requests = inject(OpenRequests);
  protected request!: ReclamoFormModel;
  protected submission!: ReclamoSubmission;
  protected readonly dialogRef = inject(MatDialogRef, { optional: true });

  /** It was sent, or could not be: what was written waits out of sight. */
  protected readonly isOver = computed(() =>
    [ReclamoFormState.success, ReclamoFormState.error].includes(this.request.stato()),
  );
  protected readonly isSent = computed(() => this.request.stato() === ReclamoFormState.success);
  /** Its type asks with a form of its own that web pages don't have. */
  protected readonly isElsewhere = computed(() => {
    const own = this.ownForm();
    return Boolean(own && !own.formGroup) && !this.request.isFixed();
  });
  protected readonly hasActions = computed(
    () => !this.isOver() && !this.isElsewhere() && !this.request.isView(),
  );

  constructor() {
    // The query forgets it before what was written can be kept.
    effect(() => this.request.ownForm.set(this.ownForm()?.formGroup));
    effect(() => {
      const { reclamoRes } = this.given();
      untracked(() => reclamoRes && this.request.follow(reclamoRes));
    });
    effect(() => {
      if (this.request.sections.refusals()) {
        goToFirstError(this.host, this.injector);
      }
    });
  }

  ngOnInit(): void {
    const given = this.given();
    const config = computed(() => this.given().config);
    const unsent = this.requests.getUnsent(keyOf(given), given.reclamoRes);
    runInInjectionContext(this.injector, () => {
      this.request = this.requests.begin(new ReclamoFormModel(given, config, unsent));
      this.submission = new ReclamoSubmission(this.request, this.asModal);
    });
  }

  /** To where it was sent from. */
  protected goBack(): void {
    this.submission.goBackToEdit();
    const focus = () =>
      this.host.querySelector<HTMLElement>('zel-reclamo-actions > button:last-child')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }

  /** Style sheets of the retailer address the screen of a single type by them. */
  protected typeClasses(part: 'sections' | 'actions'): string {
    const { idMotivoReclamo, motivoGuid } = this.request.type;
    return `ticket-${part} ${part}-motivoreclamo-${idMotivoReclamo} ${part}-motivoreclamoguid-${motivoGuid}`;
  }
}
