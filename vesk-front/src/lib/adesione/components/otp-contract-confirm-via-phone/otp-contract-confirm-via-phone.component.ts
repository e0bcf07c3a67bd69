/*
 * Binds the shared code entry of OtpConfirm to the signature of the contract, by supplying its
 * texts and the server check.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ZelkOtpValidationService } from '../../services/otp-validation.service';
import { OTP_CONFIRM_IMPORTS, OtpConfirm } from '../otp-confirm/otp-confirm';

/** Asks for the code that signs the contract. */
@Component({
  selector: 'zelk-otp-contract-confirm-via-phone',
  imports: OTP_CONFIRM_IMPORTS,
  templateUrl: '../otp-confirm/otp-confirm.html',
  styleUrl: '../phase.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OtpContractConfirmViaPhoneComponent extends OtpConfirm {
  protected readonly title = 'Conferma la tua attivazione';
  protected readonly purpose = 'Per confermare la tua attivazione';

  private readonly otp = inject(ZelkOtpValidationService);

  protected check(idStage: number, code: string) {
    // Called on submit, long after construction, so otp is set although the fields of the base
    // class are initialised first.
    return this.otp.checkOtpConfermaContrattoViaCellulare(idStage, code);
  }
}
