/*
 * Sends confirmation mails, checks the tokens from their links and lists the contacts that are
 * still unconfirmed. Only that list needs a signed-in user; the other calls identify the customer
 * by credentials or by the token.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $api } from '@vesk-common-root/api';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { EmailValidationRequest, PendingValidations, ValidationResponse } from '../models/profilo.models';

/** Confirms mail addresses and the accounts of building administrators. */
@Injectable({ providedIn: 'root' })
export class ValidazioneService {
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);

  /** The answer contains the address to which the mail was sent. */
  sendEmailValidationLink(request: EmailValidationRequest): Observable<VeskResponse<{ email: string }>> {
    return this.http.post($api`user/resend-confirmation-email`, request);
  }

  /**
   * An undefined `type` also falls back to 'E-mail', so an administrator's link must pass its type
   * explicitly. The answer doesn't repeat the fingerprint, so the caller has to keep the one it
   * sent.
   */
  checkConfirmationToken(
    token: string,
    fingerprint: string,
    type: 'E-mail' | 'ValidazioneAmmCondominio' = 'E-mail',
  ): Observable<ValidationResponse | null> {
    return veskResponseData(
      this.http.post<VeskResponse<ValidationResponse>>($api`user/confirmation`, { token, fingerprint, type }),
    );
  }

  /**
   * Null as a whole differs from an object whose `email` and `phone` are null; callers must expect
   * both.
   */
  getPendingValidation(): Observable<PendingValidations | null> {
    return veskResponseData(
      this.authHttp.get<VeskResponse<PendingValidations>>($api`user/pending-validation`),
    );
  }
}
