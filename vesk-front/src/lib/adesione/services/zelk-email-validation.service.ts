import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { ZelkAuthHttpService } from '@vesk-common/http/zelk-http-service';
import { $api } from '@vesk-common-root/api';

type IdStage = string | number;

/** Emails with a link that confirms an address or a contract. The link opens `returnUrl`. */
@Injectable({ providedIn: 'root' })
export class ZelkEmailValidationService {
  private readonly http = inject(ZelkAuthHttpService);

  sendLinkVerificaEmail(idStage: IdStage, returnUrl: string): Observable<unknown> {
    return this.http.post($api`contracts-validation/${idStage}/email/send-email-verification-token`, {
      returnUrl,
    });
  }

  sendLinkConfermaContrattoViaEmail(idStage: IdStage, returnUrl: string): Observable<{ sent: boolean }> {
    return this.http.post($api`contracts-validation/${idStage}/email/send-contract-confirmation-token`, {
      returnUrl,
    });
  }

  /** The link is valid if the call succeeds. */
  checkTokenVerificaEmail(idStage: IdStage, token: string): Observable<unknown> {
    return this.http.post($api`contracts-validation/${idStage}/email/check-email-verification-token`, {
      token,
    });
  }

  /** The link is valid if the call succeeds. */
  checkTokenConfermaContrattoViaEmail(idStage: IdStage, token: string): Observable<unknown> {
    return this.http.post($api`contracts-validation/${idStage}/email/check-contract-confirmation-token`, {
      token,
    });
  }
}
