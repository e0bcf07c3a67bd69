/*
 * Requests and checks one-time codes for one contract stage, for two separate purposes: to verify
 * the phone number and to confirm the contract. Each purpose has its own pair of endpoints, so a
 * code must be checked by the method that matches the one that sent it.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { ZelkAuthHttpService } from '@vesk-common/http/zelk-http-service';
import { $api } from '@vesk-common-root/api';

type IdStage = string | number;

export interface OtpCheck {
  /**
   * Optional, and the whole answer can be null, so a caller has to handle a missing value as well
   * as false.
   */
  isValid?: boolean;
}

/** Codes that the server sends by SMS to the mobile number in the contract. */
@Injectable({ providedIn: 'root' })
export class ZelkOtpValidationService {
  private readonly http = inject(ZelkAuthHttpService);

  sendOtpVerificaCellulare(idStage: IdStage): Observable<unknown> {
    return this.http.post($api`contracts-validation/${idStage}/otp/phone/send-phone-verification-code`, null);
  }

  sendOtpConfermaContrattoViaCellulare(idStage: IdStage): Observable<unknown> {
    return this.http.post(
      $api`contracts-validation/${idStage}/otp/phone/send-contract-confirmation-code`,
      null,
    );
  }

  checkOtpVerificaCellulare(idStage: IdStage, codiceOtp: string): Observable<OtpCheck | null> {
    return this.http.post($api`contracts-validation/${idStage}/otp/phone/check-phone-verification-code`, {
      codiceOtp,
    });
  }

  checkOtpConfermaContrattoViaCellulare(idStage: IdStage, codiceOtp: string): Observable<OtpCheck | null> {
    return this.http.post($api`contracts-validation/${idStage}/otp/phone/check-contract-confirmation-code`, {
      codiceOtp,
    });
  }
}
