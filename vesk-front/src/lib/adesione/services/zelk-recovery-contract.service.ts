import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { ZelkAuthHttpService } from '@vesk-common/http/zelk-http-service';
import { $api } from '@vesk-common-root/api';

export interface RecoveryTokenCheckResult {
  /** The contract is complete, so the customer can't continue it. */
  isCompleted: boolean;
  newAuthToken: string;
  /** The token of the contract's offer. */
  adesioneToken: string;
  /** The index of the step, also as a text. It may be missing for the first step. */
  recoveryStep?: number | string | null;
}

/** Emails with a link to continue a contract later. */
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
