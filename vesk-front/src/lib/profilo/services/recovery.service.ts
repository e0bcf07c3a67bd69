/*
 * Requests recovery mails and checks the token of a recovery link. The calls use HttpService
 * instead of AuthHttpService, because a customer who forgot the credentials can't sign in first.
 * Failures are not caught here, so they reach the subscriber.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';

/** Help for a forgotten password or user name. */
@Injectable({ providedIn: 'root' })
export class RecoveryService {
  private readonly http = inject(HttpService);

  sendRecoveryPasswordMail(request: {
    username: string | null;
    email: string | null;
  }): Observable<VeskResponse> {
    // Returns the whole response, unlike the two methods below, which unwrap its data.
    return this.http.post($api`user/recovery-password/send`, request);
  }

  /** Any successful answer means that the token is valid. */
  checkRecoveryPasswordToken(request: { token: string; fingerprint: string }): Observable<unknown> {
    return veskResponseData(this.http.post<VeskResponse>($api`user/recovery-password/check-token`, request));
  }

  sendRecoveryUsernameEmail(request: {
    codicecliente: string | null;
    email: string | null;
  }): Observable<{ sent?: boolean } | null> {
    // The result can be null, so a caller must handle that besides a false or absent `sent`.
    return veskResponseData(
      this.http.post<VeskResponse<{ sent?: boolean }>>($api`user/recovery-username/send`, request),
    );
  }
}
