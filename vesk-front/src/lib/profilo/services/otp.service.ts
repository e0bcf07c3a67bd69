import { HttpContext } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { CALL_TIMEOUT } from '@vesk-common/http/server-calls';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { OtpSendRequest, OtpVerifyRequest } from '../models/otp.models';

type Sent = Observable<VeskResponse>;
type Verified = Observable<VeskResponse<{ succeed?: boolean }>>;

/** Stops waiting after 20 seconds, because the customer can't check the code of an SMS before the call has ended. */
const shortWait = () => ({ context: new HttpContext().set(CALL_TIMEOUT, 20_000) });

/** One-time codes by SMS: for the signed-in user, for a sign-up and for a sign-in. */
@Injectable({ providedIn: 'root' })
export class OtpService {
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);

  sendOtp(body: OtpSendRequest): Sent {
    return this.authHttp.post($api`otp/send`, body, shortWait());
  }

  verifyOtp(body: OtpVerifyRequest): Verified {
    return this.authHttp.post($api`otp/verify`, body);
  }

  sendOtpRegistrazione(body: OtpSendRequest): Sent {
    return this.http.post($api`otp/registrazione/send`, body, shortWait());
  }

  verifyOtpRegistrazione(body: OtpVerifyRequest): Verified {
    return this.http.post($api`otp/registrazione/verify`, body);
  }

  sendOtpLogin(body: OtpSendRequest): Sent {
    return this.http.post($api`otp/login/send`, body, shortWait());
  }

  verifyOtpLogin(body: OtpVerifyRequest): Verified {
    return this.http.post($api`otp/login/verify`, body);
  }
}
