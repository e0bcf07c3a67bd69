import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { OtpSendRequest, OtpVerifyRequest } from '../models/otp.models';

type Sent = Observable<VeskResponse>;
type Verified = Observable<VeskResponse<{ succeed?: boolean }>>;

/** One-time codes by SMS: for the signed-in user, for a sign-up and for a sign-in. */
@Injectable({ providedIn: 'root' })
export class OtpService {
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);

  sendOtp(body: OtpSendRequest): Sent {
    return this.authHttp.post($api`otp/send`, body);
  }

  verifyOtp(body: OtpVerifyRequest): Verified {
    return this.authHttp.post($api`otp/verify`, body);
  }

  sendOtpRegistrazione(body: OtpSendRequest): Sent {
    return this.http.post($api`otp/registrazione/send`, body);
  }

  verifyOtpRegistrazione(body: OtpVerifyRequest): Verified {
    return this.http.post($api`otp/registrazione/verify`, body);
  }

  sendOtpLogin(body: OtpSendRequest): Sent {
    return this.http.post($api`otp/login/send`, body);
  }

  verifyOtpLogin(body: OtpVerifyRequest): Verified {
    return this.http.post($api`otp/login/verify`, body);
  }
}
