/*
 * Reads and changes the customer's account. Calls for a signed-in user go through AuthHttpService.
 * The two changes that work without a session go through HttpService and carry their own proof: a
 * mailed token, or the user name and password. Updates of privacy and contacts are unwrapped to
 * their data, which can be null; password changes return the whole response.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { UserInfoReply } from '@vesk-common/auth/auth.models';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { PasswordPolicy } from '../models/password-policy';
import {
  CambioPassword,
  InfoContatto,
  PreferenzePrivacy,
  UpdateInfoProfiloSuccessResponse,
} from '../models/profilo.models';
import { RegistrazioneService } from './registrazione.service';

@Injectable({ providedIn: 'root' })
export class UserService {
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);
  private readonly registrazione = inject(RegistrazioneService);

  getUserInfo(): Observable<UserInfoReply> {
    return this.authHttp.get($api`user/info`);
  }

  /** `token` comes from a mailed recovery link. */
  setNewPasswordUnauth(request: {
    token: string;
    password: string;
  }): Observable<VeskResponse<{ passwordChanged: boolean }>> {
    return this.http.post($api`user/change-password`, request);
  }

  updatePassword(request: CambioPassword): Observable<VeskResponse> {
    // This path has no "user/" prefix. With it, the request would go to the endpoint of
    // setNewPasswordUnauth, which expects a token instead of the current password.
    return this.authHttp.post($api`change-password`, request);
  }

  /**
   * Delegates to the sign-up service, so both services ask the same endpoint and apply the same
   * rules.
   */
  checkPasswordPolicy(password: string): Observable<VeskResponse<PasswordPolicy> | null> {
    return this.registrazione.checkPasswordPolicy(password);
  }

  updatePrivacy(request: PreferenzePrivacy): Observable<{ updated: boolean } | null> {
    return veskResponseData(
      this.authHttp.post<VeskResponse<{ updated: boolean }>>($api`user/privacy/update`, request),
    );
  }

  /**
   * An answer with `otp` or `notifica` means that a new number or address still has to be
   * confirmed, so `updated` alone doesn't tell the whole outcome.
   */
  updateInfoProfilo(request: InfoContatto): Observable<UpdateInfoProfiloSuccessResponse | null> {
    return veskResponseData(
      this.authHttp.post<VeskResponse<UpdateInfoProfiloSuccessResponse>>($api`user/info/update`, request),
    );
  }

  /** Changes a missing or wrong number before the sign-in. */
  changePhoneNumber(username: string, password: string, cellulare: string): Observable<VeskResponse> {
    // The credentials go with the request, because the customer has no session at this point.
    return this.http.post($api`user/cellulare`, { username, password, cellulare });
  }
}
