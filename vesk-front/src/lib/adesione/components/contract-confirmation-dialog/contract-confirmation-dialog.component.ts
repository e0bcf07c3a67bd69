import { ChangeDetectionStrategy, Component, Signal, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { ContractValidationsResult } from '@vesk-common/adesione/models/adesione';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { ZelkOtpValidationService } from '../../services/otp-validation.service';
import { ZelkEmailValidationService } from '../../services/zelk-email-validation.service';
import { ValidationLoaded } from '../../stores/adesione-store/adesione.actions';
import { getStore } from '../../stores/adesione-store/adesione.selectors';
import { followSending } from '../../utils/follow-sending';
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
        <zelk-otp-contract-confirm-via-phone [isUnsure]="isCodeSent?.() === false" (done)="onPhoneDone()" />
      }
      @case ('email-missing') {
        <zel-notice
          header="Manca la conferma via email"
          message="Il codice è corretto, ma non sappiamo se l'email con il link per confermare il contratto è partita. Chiudi e prosegui di nuovo per riceverla."
        />
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractConfirmationDialogComponent {
  protected readonly phase = signal<'phone-sign' | 'email-missing' | null>(null);
  protected readonly isCodeSent?: Signal<boolean | null>;

  private readonly dialogRef =
    inject<MatDialogRef<ContractConfirmationDialogComponent, ContractConfirmationDialogResult>>(MatDialogRef);
  private readonly isLinkSent?: Signal<boolean | null>;

  constructor() {
    const { actions, confirmViaEmailLandingUrl } = inject<ContractConfirmationDialogData>(MAT_DIALOG_DATA);
    const store = inject(Store);
    store.dispatch(new ValidationLoaded());
    const idStage = store.selectSignal(getStore)().extraModel.IdStage!;
    if (actions.confirmViaEmail) {
      this.isLinkSent = followSending(
        inject(ZelkEmailValidationService)
          .sendLinkConfermaContrattoViaEmail(idStage, confirmViaEmailLandingUrl)
          .pipe(filter((reply) => reply?.sent)),
      );
    }
    if (actions.confirmViaPhone) {
      const codes = inject(ZelkOtpValidationService);
      this.isCodeSent = followSending(codes.sendOtpConfermaContrattoViaCellulare(idStage));
      this.phase.set('phone-sign');
    }
  }

  /** Who goes on is told to look for the link. Where it is missing, the next attempt asks for nothing else. */
  onPhoneDone(): void {
    if (this.isLinkSent && !this.isLinkSent()) {
      this.phase.set('email-missing');
    } else {
      this.dialogRef.close(true);
    }
  }
}
