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
  signal,
  untracked,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { OutcomeMarkComponent } from '@vesk-common/feedback/components/outcome-mark/outcome-mark.component';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { LoggingService } from '@vesk-common/logging/providers/logging.service';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { VeskTimeAgoPipe } from '@vesk-common/pipes/vesk-time-ago.pipe';
import { getAuth } from '@vesk-common/auth/store-keys';
import { TicketLinks } from '@vesk-front/requests/models/reclamo-form.models';
import { UnsentForm, isFoundAgain, sendFailure } from '@vesk-front/requests/services/request-sender';
import { outcomeLinks } from '@vesk-front/requests/utils/outcome-links';
import { tellOutcome } from '@vesk-front/requests/utils/tell-outcome';
import { OpenTicket } from '../../models/open-ticket';
import { TicketInformations, TicketRemoteData } from '../../models/ticket-remote-data';
import { TicketSettings } from '../../models/ticket-settings';
import { OpenTickets } from '../../services/open-tickets.service';
import { TicketSender } from '../../services/ticket-sender.service';
import { isOpen } from '../../utils/ticket-state';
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

/** One request, from its form to the word that the server has it. */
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
  private readonly openTickets = inject(OpenTickets);
  private readonly sender = inject(TicketSender);
  private readonly store = inject(Store);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly dialogRef = inject(MatDialogRef, { optional: true });
  protected readonly auth = this.store.selectSignal(getAuth);
  protected readonly moduli = this.store.selectSignal(getModuli);

  private readonly isReady = this.openTickets.read();
  protected readonly open = signal<OpenTicket | null>(null);
  /** As the host has loaded it, or as the server has it since. */
  protected readonly ticket = computed(() => this.open()?.ticket ?? this.ticketRemoteData());
  /** In the place of the form, once it is on its way. */
  protected readonly outcome = linkedSignal<OpenTicket | null, FeedbackDialogData | null>({
    source: this.open,
    computation: () => null,
  });
  /** Nothing may close what stands around it. */
  readonly isSaving = signal(false);
  protected readonly links = signal<TicketLinks>({});
  protected readonly canRetry = computed(() => isOpen(this.ticket().ticketInformations));

  constructor() {
    effect(() => {
      const ticket = this.ticketRemoteData();
      if (this.isReady()) {
        untracked(() => this.begin(ticket));
      }
    });
    const logging = inject(LoggingService);
    effect((onCleanup) => {
      const open = this.open();
      if (!open) {
        return;
      }
      const reports = ticketFormDebugLogs(open, logging).subscribe();
      onCleanup(() => {
        reports.unsubscribe();
        this.openTickets.leave(open);
      });
    });
  }

  protected async save(open: OpenTicket, isDraft: boolean): Promise<void> {
    const isShown = () => open === this.open() && !this.destroyRef.destroyed;
    const show = (outcome: FeedbackDialogData) => isShown() && this.outcome.set(outcome);
    show(SAVING);
    this.isSaving.set(true);
    try {
      const { idreclamo } = await this.sender.send(open, isDraft, this.dialogRef);
      this.openTickets.forget(open);
      this.links.set(outcomeLinks(this.settings()?.links, idreclamo));
      show(isDraft ? DRAFT_SAVED : SENT);
    } catch (failure) {
      const wasShown = isShown();
      if (wasShown || !isFoundAgain(failure)) {
        const form: UnsentForm<TicketInformations> = {
          isNew: () => open.ticket.isCreation,
          lost: open.lost,
          beginAnew: () => this.open.set(this.openTickets.beginAnew(open)),
          showAsItStands: (ticketInformations) => {
            this.openTickets.forget(open);
            this.begin({ ...open.ticket, isCreation: false, ticketInformations });
          },
        };
        const outcome = sendFailure(failure, form, FAILED);
        if (wasShown) {
          this.outcome.set(outcome);
        } else {
          tellOutcome(this.dialogs, outcome);
        }
      }
    } finally {
      this.isSaving.set(false);
      open.saveEnded.next();
    }
  }

  /** To the form as it was sent. */
  protected retry(): void {
    this.outcome.set(null);
    const focus = () =>
      this.host.querySelector<HTMLElement>('mat-dialog-actions > button:last-child')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }

  private begin(ticket: TicketRemoteData): void {
    this.open.set(this.openTickets.open(ticket, this.settings()));
  }
}
