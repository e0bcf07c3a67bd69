/*
 * Requests the code for the signature as soon as the dialog is created and leaves its entry to the
 * child component. Both share one Sending, through which the child can follow the request, and the
 * child's done event closes the dialog.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Sending } from '@vesk-common/sending/sending';
import { ZelkOtpValidationService } from '../../services/otp-validation.service';
import { ValidationLoaded } from '../../stores/adesione-store/adesione.actions';
import { getStore } from '../../stores/adesione-store/adesione.selectors';
import { OtpContractConfirmViaPhoneComponent } from '../otp-contract-confirm-via-phone/otp-contract-confirm-via-phone.component';

/** Asks for the code that signs the contract. Closes with true after the signature. */
@Component({
  selector: 'zelk-contract-confirmation-dialog, [zelk-contract-confirmation-dialog]',
  imports: [OtpContractConfirmViaPhoneComponent],
  template: '<zelk-otp-contract-confirm-via-phone [sent]="code" (done)="onPhoneDone()" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractConfirmationDialogComponent {
  protected readonly code = new Sending({ blocksLeaving: false });

  private readonly dialogRef = inject<MatDialogRef<ContractConfirmationDialogComponent, true>>(MatDialogRef);

  constructor() {
    const store = inject(Store);
    store.dispatch(new ValidationLoaded());
    // Reads the stage once, so it must be in the store before the dialog opens.
    const idStage = store.selectSignal(getStore)().extraModel.IdStage!;
    // Running here puts the SMS on its way before the form first appears. The calls to inject work
    // because the constructor is still running.
    this.code.run(inject(ZelkOtpValidationService).sendOtpConfermaContrattoViaCellulare(idStage));
  }

  onPhoneDone(): void {
    this.dialogRef.close(true);
  }
}
