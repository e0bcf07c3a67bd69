/*
 * Works out from the remote data and the settings which ways of saving a request still has, and
 * leaves the saving itself to the parent. A save goes out as an output, and the action then lasts
 * until saveEnded emits. Where a code is needed, the code step takes the place of the form, and a
 * verified code leads straight to saveFinal. isOtpVerified remembers the verification, so a second
 * try to send doesn't ask for another code.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OutputEmitterRef,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogActions, MatDialogContent } from '@angular/material/dialog';
import { EMPTY, Observable, defer, finalize, take } from 'rxjs';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormAction, FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { UserInfo } from '@vesk-common/auth/auth.models';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { DEFAULT_SMS_TEXT } from '@vesk-front/requests/models/reclamo-form.models';
import { REQUEST_NOT_SENT } from '@vesk-front/requests/request-outcome';
import { tellOutcome } from '@vesk-front/requests/utils/tell-outcome';
import { TicketFormConditions } from '../../models/ticket-form-conditions';
import { TicketRemoteData } from '../../models/ticket-remote-data';
import { TicketSettings } from '../../models/ticket-settings';
import { isOpen } from '@vesk-front/requests/request-state';
import { TicketOtpComponent, TicketOtpConfig } from '../ticket-otp/ticket-otp.component';

/** The form of a request, with buttons to save a draft and to send. Some types ask for a code by SMS before sending. */
@Component({
  selector: 'zel-ticket-form',
  imports: [MatButton, MatDialogActions, MatDialogContent, QorFormComponentDirective, TicketOtpComponent],
  templateUrl: './ticket-form.component.html',
  styleUrl: '../form-and-actions.scss',
  styles: '[hidden] { display: none }',
  hostDirectives: [QorFormContext],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketFormComponent {
  readonly ticketRemoteData = input.required<TicketRemoteData>();
  readonly form = input.required<QorFormGroup>();
  readonly ticketSettings = input<TicketSettings | null>();
  readonly moduli = input<ModuliKeys>();
  readonly user = input<UserInfo>();
  /** Emits when a try to save has ended. Until then the form is locked. */
  readonly saveEnded = input<Observable<void>>(EMPTY);
  readonly saveDraft = output();
  readonly saveFinal = output();

  private readonly dialogs = inject(MatDialog);
  protected readonly context = inject(QorFormContext);
  /** While true, the form is hidden and keeps its values. */
  protected readonly asksForCode = signal(false);
  private readonly isOtpVerified = signal(false);

  /**
   * Without stored information the request is new, and isOpen lets it be sent too.
   */
  protected readonly isSavingEnabled = computed(() => isOpen(this.ticketRemoteData().ticketInformations));
  /** A sent request can't become a draft, because the retailer works on it already. */
  protected readonly isDraftEnabled = computed(() => {
    // The setting counts for a new request only. A stored draft stays a draft even if
    // salvaBozzaEnabled is false by now.
    const { ticketInformations } = this.ticketRemoteData();
    return ticketInformations
      ? ticketInformations.isDraft
      : Boolean(this.ticketSettings()?.salvaBozzaEnabled);
  });
  protected readonly needsCode = computed(
    () =>
      new TicketFormConditions(this.ticketRemoteData()).canIncludeOtp(this.moduli()) && !this.isOtpVerified(),
  );
  /**
   * An empty smsText falls back to the default as well, hence || and not ??.
   */
  protected readonly otpConfig = computed<TicketOtpConfig>(() => ({
    phoneNumber: this.user()?.cellulare,
    smsText: this.ticketSettings()?.smsText || DEFAULT_SMS_TEXT,
  }));
  /** CSS classes by which the retailer's style sheets find the form of one request type. */
  protected readonly htmlClass = computed(() => {
    // For type 7 without a guid this gives "ticket-form ticket-form-idmotivoreclamo-7
    // ticket-form-motivoguid-none".
    const { idMotivoReclamo, motivoGuid } = this.ticketRemoteData().motivoReclamo;
    const prefix = 'ticket-form';
    return `${prefix} ${prefix}-idmotivoreclamo-${idMotivoReclamo} ${prefix}-motivoguid-${motivoGuid || 'none'}`;
  });

  /**
   * The last callback given to whenValid differs: for a draft it does nothing, while sending and
   * asking for a code tell the customer that the request was not sent.
   */
  protected readonly actions: FormActions = {
    saveDraft: this.saves(this.saveDraft, () => {}),
    // With defer the saving starts on subscription. However the stream ends, by success, error or
    // unsubscription, finalize brings the form back from behind the code step.
    saveFinal: (form) =>
      defer(() => this.saves(this.saveFinal)(form)!).pipe(finalize(() => this.asksForCode.set(false))),
    askForCode: whenValid(
      () => this.asksForCode.set(true),
      undefined,
      () => this.tellNotSent(),
    ),
  };

  protected onOtpVerified(): void {
    // Set before the action runs, so that needsCode is already false if the form comes back after
    // a failed try.
    this.isOtpVerified.set(true);
    this.context.run('saveFinal');
  }

  private saves(save: OutputEmitterRef<void>, leave = () => this.tellNotSent()): FormAction {
    const send: FormAction = () => {
      // The parent starts saving during emit(), and saveEnded is subscribed to only afterwards, so
      // it has to emit later or replay. take(1) ends the action at the first emission, which lets
      // one long-lived stream serve several tries.
      save.emit();
      return this.saveEnded().pipe(take(1));
    };
    return whenValid(send, undefined, leave);
  }

  private tellNotSent(): void {
    tellOutcome(this.dialogs, REQUEST_NOT_SENT);
  }
}
