import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { ContractValidationsResult } from '@vesk-common/adesione/models/adesione';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { Sending } from '@vesk-common/sending/sending';
import { ZelkOtpValidationService } from '../../services/otp-validation.service';
import { ZelkEmailValidationService } from '../../services/zelk-email-validation.service';
import { ValidationLoaded } from '../../stores/adesione-store/adesione.actions';
import { getStore } from '../../stores/adesione-store/adesione.selectors';
import { missingLink } from '../../utils/missing-link';
import { sentAnyway } from '../../utils/sent-anyway';
import { OtpContractConfirmViaPhoneComponent } from '../otp-contract-confirm-via-phone/otp-contract-confirm-via-phone.component';

export interface ContractConfirmationDialogData {
  /** How the contract is to be signed: by phone at least. */
  actions: ContractValidationsResult['toComplete'];
  /** The page that the mailed link leads to. */
  confirmViaEmailLandingUrl: string;
}

/** Without one the contract is not ready to go on. */
type ContractConfirmationDialogResult = true;

/** Has the customer sign the contract with a code, and sends the link by which it is also confirmed, if need be. */
@Component({
  selector: 'zelk-contract-confirmation-dialog, [zelk-contract-confirmation-dialog]',
  imports: [NoticeComponent, OtpContractConfirmViaPhoneComponent],
  template: `
    @switch (phase()) {
      @case ('phone-sign') {
        <zelk-otp-contract-confirm-via-phone [sent]="code" (done)="onPhoneDone()" />
      }
      @case ('email') {
        @if (link.isRunning()) {
          <zel-notice
            unsure
            header="Un attimo ancora"
            message="Il codice è corretto. Ti stiamo inviando l'email con il link per confermare il contratto."
          />
        } @else {
          @let isRefused = link.state() === 'refused';
          @let missing = missingLink('Il codice è corretto', isRefused);
          <zel-notice [header]="missing.header" [message]="missing.message" [unsure]="!isRefused" />
        }
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractConfirmationDialogComponent {
  protected readonly phase = signal<'phone-sign' | 'email' | null>(null);
  protected readonly link = new Sending({ holds: false });
  protected readonly code = new Sending({ holds: false });
  protected readonly missingLink = missingLink;

  private readonly dialogRef =
    inject<MatDialogRef<ContractConfirmationDialogComponent, ContractConfirmationDialogResult>>(MatDialogRef);

  constructor() {
    const { actions, confirmViaEmailLandingUrl } = inject<ContractConfirmationDialogData>(MAT_DIALOG_DATA);
    const store = inject(Store);
    store.dispatch(new ValidationLoaded());
    const idStage = store.selectSignal(getStore)().extraModel.IdStage!;
    if (actions.confirmViaEmail) {
      const emails = inject(ZelkEmailValidationService);
      const call = emails.sendLinkConfermaContrattoViaEmail(idStage, confirmViaEmailLandingUrl);
      this.link.run(sentAnyway(call), {
        accepts: (reply) => reply?.sent,
        done: () => this.phase() === 'email' && this.dialogRef.close(true),
      });
    }
    if (actions.confirmViaPhone) {
      const codes = inject(ZelkOtpValidationService);
      this.code.run(sentAnyway(codes.sendOtpConfermaContrattoViaCellulare(idStage)));
      this.phase.set('phone-sign');
    }
  }

  /** Who goes on is told to look for the link. Where it is missing, the next attempt asks for nothing else. */
  onPhoneDone(): void {
    if (this.link.isRunning() || this.link.hasFailed()) {
      this.phase.set('email');
    } else {
      this.dialogRef.close(true);
    }
  }
}
