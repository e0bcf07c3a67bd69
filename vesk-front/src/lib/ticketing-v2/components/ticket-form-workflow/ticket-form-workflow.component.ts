import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  runInInjectionContext,
  signal,
  untracked,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { defer, firstValueFrom } from 'rxjs';
// eslint-disable-next-line no-restricted-syntax -- a request takes several calls, and tells itself how they ended
import { staysOpen } from '@qor/dialog/stays-open';
import { OutcomeMarkComponent } from '@vesk-common/feedback/components/outcome-mark/outcome-mark.component';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { LoggingService } from '@vesk-common/logging/providers/logging.service';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { VeskTimeAgoPipe } from '@vesk-common/pipes/vesk-time-ago.pipe';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { TicketLinks } from '@vesk-front/requests/models/reclamo-form.models';
import { RequestOutcome, CONTENT_DISCARDED, outcomeOf } from '@vesk-front/requests/request-outcome';
import { isSent } from '@vesk-front/requests/request-state';
import { UnsentContent } from '@vesk-front/requests/unsent-requests';
import { outcomeLinks } from '@vesk-front/requests/utils/outcome-links';
import { tellOutcome } from '@vesk-front/requests/utils/tell-outcome';
import { TicketRemoteData } from '../../models/ticket-remote-data';
import { TicketSettings } from '../../models/ticket-settings';
import { TicketInForm } from '../../services/ticket-in-form';
import { ticketFormDebugLogs } from '../../utils/ticket-form-debug-logs';
import { TicketFormComponent } from '../ticket-form/ticket-form.component';

const SAVING: FeedbackDialogData = {
  mark: 'info',
  header: 'Salvataggio in corso...',
  message: 'Attendi finché la richiesta verrà salvata',
};
const DRAFT_SAVED: FeedbackDialogData = {
  mark: 'success',
  header: 'Richiesta salvata',
  message: 'Potrai modificare la tua richiesta nello storico richieste',
};
const SENT: FeedbackDialogData = {
  mark: 'success',
  header: 'Richiesta inviata',
  message: 'La tua richiesta verrà presa in carico dai nostri operatori',
};
const FAILED: FeedbackDialogData = {
  header: 'Errore',
  message: 'Sì è verificato un errore inatteso pertanto non è stato possibile inviare la richiesta',
};

/** One request: its form, then the outcome of sending it. */
@Component({
  selector: 'zel-ticket-form-workflow, [zel-ticket-form-workflow]',
  imports: [MatButton, MatDialogTitle, OutcomeMarkComponent, TicketFormComponent, VeskTimeAgoPipe],
  templateUrl: './ticket-form-workflow.component.html',
  styleUrl: './ticket-form-workflow.component.scss',
  host: { '[class.app-form-card]': '!dialogRef' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketFormWorkflowComponent {
  readonly settings = input<TicketSettings | null>();
  readonly ticketRemoteData = input.required<TicketRemoteData>();

  private readonly dialogs = inject(MatDialog);
  private readonly store = inject(Store);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly dialogRef = inject(MatDialogRef, { optional: true });
  protected readonly auth = this.store.selectSignal(getAuth);
  protected readonly moduli = this.store.selectSignal(getModuli);

  protected readonly ticketInForm = signal<TicketInForm | null>(null);
  protected readonly ticket = computed(() => this.ticketInForm()?.ticket ?? this.ticketRemoteData());
  /** Shown instead of the form, from the moment that the request is sent. */
  protected readonly outcome = linkedSignal<TicketInForm | null, RequestOutcome | null>({
    source: this.ticketInForm,
    computation: () => null,
  });
  /** While true, the dialog can't be closed. */
  readonly isSaving = signal(false);
  protected readonly links = signal<TicketLinks>({});

  constructor() {
    effect(() => {
      const ticket = this.ticketRemoteData();
      untracked(() => this.begin(ticket));
    });
    this.destroyRef.onDestroy(() => this.ticketInForm()?.request.leave());
    const logging = inject(LoggingService);
    effect((onCleanup) => {
      const ticketInForm = this.ticketInForm();
      const reports = ticketInForm && ticketFormDebugLogs(ticketInForm, logging).subscribe();
      onCleanup(() => reports?.unsubscribe());
    });
  }

  protected async save(saved: TicketInForm, isDraft: boolean): Promise<void> {
    const { request } = saved;
    this.outcome.set(SAVING);
    this.isSaving.set(true);
    const end = await firstValueFrom(defer(() => request.send(isDraft)).pipe(staysOpen(this.dialogRef)));
    const stored = request.stored();
    const idreclamo = stored?.reclamo.idreclamo;
    const outcome = outcomeOf(end, idreclamo, { sent: isSent(stored) ? SENT : DRAFT_SAVED, notSent: FAILED });
    if (saved === this.ticketInForm() && !this.destroyRef.destroyed) {
      this.links.set(end === 'sent' ? outcomeLinks(this.settings()?.links, idreclamo ?? 0) : {});
      this.outcome.set(outcome);
    } else if (end !== 'sent') {
      tellOutcome(this.dialogs, outcome);
    }
    this.isSaving.set(false);
    saved.saveEnded.next();
  }

  /** Shows the form again, with all its values. */
  protected retry(): void {
    this.outcome.set(null);
    const focus = () =>
      this.host.querySelector<HTMLElement>('mat-dialog-actions > button:last-child')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }

  protected beginAnew({ request, ticket }: TicketInForm): void {
    this.begin({ ...ticket, isCreation: true, ticketInformations: null }, request.moveContent());
  }

  protected discard({ request }: TicketInForm): void {
    request.forget();
    this.outcome.set(CONTENT_DISCARDED);
  }

  private begin(ticket: TicketRemoteData, content?: UnsentContent): void {
    this.ticketInForm()?.request.leave();
    this.ticketInForm.set(
      runInInjectionContext(this.injector, () => new TicketInForm(ticket, this.settings(), content)),
    );
  }
}
