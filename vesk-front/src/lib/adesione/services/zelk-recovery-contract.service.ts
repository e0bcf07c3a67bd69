import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { ZelkAuthHttpService } from '@vesk-common/http/zelk-http-service';
import { $api } from '@vesk-common-root/api';

export interface RecoveryTokenCheckResult {
  /** There is nothing to go on with. */
  isCompleted: boolean;
  newAuthToken: string;
  /** Of the offer that the contract belongs to. */
  adesioneToken: string;
  recoveryStep: number;
}

/** Mailed links by which somebody goes on with a contract another day. */
@Injectable({ providedIn: 'root' })
export class ZelkRecoveryContractService {
  private readonly http = inject(ZelkAuthHttpService);

  sendLinkRecoveryEmail(
    idStage: string | number,
    idAdesione: number,
    returnUrl: string,
    emailAddress: string,
  ): Observable<unknown> {
    return this.http.post(
      $api`contracts-recovery/${idStage}/email/send-email-contract-recovery-token?idAdesione=${idAdesione}`,
      { returnUrl, emailAddress },
    );
  }

  checkTokenRecoveryContractEmail(
    idStage: string | number,
    token: string,
    authToken: string,
  ): Observable<RecoveryTokenCheckResult> {
    return this.http.post($api`contracts-recovery/${idStage}/email/check-email-recovery-contract-token`, {
      token,
      authToken,
    });
  }
}
