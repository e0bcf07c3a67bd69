import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { ZelkAuthHttpService } from '@vesk-common/http/zelk-http-service';
import { $api } from '@vesk-common-root/api';

type IdStage = string | number;

/** Mailed links that confirm an address or a contract. `returnUrl` is where they lead. */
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

  /** Any answer but a failure says that the link is good. */
  checkTokenVerificaEmail(idStage: IdStage, token: string): Observable<unknown> {
    return this.http.post($api`contracts-validation/${idStage}/email/check-email-verification-token`, {
      token,
    });
  }

  /** Likewise. */
  checkTokenConfermaContrattoViaEmail(idStage: IdStage, token: string): Observable<unknown> {
    return this.http.post($api`contracts-validation/${idStage}/email/check-contract-confirmation-token`, {
      token,
    });
  }
}
