import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { TokenReply } from '../auth.models';

interface ChangePasswordRequest {
  username: string;
  /** The expired password. */
  password: string;
  fingerprint: string;
  password_new: string;
}

/** Changes an expired password. The user is not signed in yet; the answer brings the tokens. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly http = inject(HttpService);

  changePassword(request: ChangePasswordRequest): Observable<VeskResponse<TokenReply>> {
    return this.http.post($api`change-password`, request);
  }
}
