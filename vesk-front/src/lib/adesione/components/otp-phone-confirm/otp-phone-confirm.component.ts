/*
 * Binds the shared code entry of OtpConfirm to the check of the customer's mobile number, with its
 * own texts and server call.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ZelkOtpValidationService } from '../../services/otp-validation.service';
import { OTP_CONFIRM_IMPORTS, OtpConfirm } from '../otp-confirm/otp-confirm';

/** Asks for the code that confirms the mobile number in the contract. */
@Component({
  selector: 'zelk-otp-phone-confirm',
  imports: OTP_CONFIRM_IMPORTS,
  templateUrl: '../otp-confirm/otp-confirm.html',
  styleUrl: '../phase.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OtpPhoneConfirmComponent extends OtpConfirm {
  protected readonly title = 'Verifica il tuo telefono';
  protected readonly purpose = 'Per confermare il tuo numero di cellulare';

  private readonly otp = inject(ZelkOtpValidationService);

  protected check(idStage: number, code: string) {
    // OtpConfirm subscribes through its sending and emits done if the reply has isValid true;
    // otherwise the customer stays here.
    return this.otp.checkOtpVerificaCellulare(idStage, code);
  }
}
